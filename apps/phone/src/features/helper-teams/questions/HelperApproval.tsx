/*
 * Asks the user to allow or deny something that a helper wants to do, and shows the outcome once
 * the request has ended. The key from approvalKey leads to the answer given here, while useAnswer
 * is asked by request id. Together they choose between the settled view, live buttons, buttons
 * that wait, and no buttons at all. Every button ends in answerApproval.
 */
import { withoutHelperLabel } from '@ruvo/client/helper-teams/asks';
import { helperTitle } from '@ruvo/client/helper-teams/helper-title';
import type { SwarmAsk, SwarmRun } from '@ruvo/client/helper-teams/records';
import type { TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { shownCommand, shownText } from '@ruvo/protocol/approvals/shown-command';
import { oneLine } from '@ruvo/protocol/values/one-line';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { space, type } from '#/design/theme';
import { AnswerNote } from '#/features/approvals/AnswerNote';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { ApprovalAnswers } from '#/features/approvals/ApprovalAnswers';
import { useAnswer } from '#/features/approvals/answers';
import { CommandBox } from '#/features/approvals/CommandBox';
import { LongText } from '#/features/approvals/LongText';
import { SettledApproval } from '#/features/approvals/SettledApproval';
import { PlacePill } from '#/features/helper-teams/card/PlacePill';
import { answerApproval } from '#/features/helper-teams/state/actions';
import { approvalKey, useGivenAnswer } from '#/features/helper-teams/state/given-answers';
import { AskCard } from './AskCard';

/**
 * Drawn in this order, with "once" as the primary button. Allowing for the whole chat is offered
 * in this list alone: a request with hold gets the buttons from asInChat, which knows just "once"
 * and "deny".
 */
const CHOICES: [choice: ApprovalChoice, title: string][] = [
  ['deny', 'Deny'],
  ['session', 'Allow for this chat'],
  ['once', 'Allow once'],
];

/** What must be held is asked for with the buttons that it would have in the chat. */
const asInChat = (approval: SwarmAsk, isSending: boolean): TurnApproval => ({
  runId: approval.chat_run_id ?? '',
  requestId: approval.request_id,
  command: approval.command ?? '',
  description: withoutHelperLabel(approval.description ?? ''),
  choices: ['once', 'deny'],
  hold: true,
  state: isSending ? 'sending' : 'pending',
});

interface HelperApprovalProps {
  run: SwarmRun;
  approval: SwarmAsk;
}

/** What a helper may do only with its user's consent. It goes once the service has taken the answer into account. */
export function HelperApproval({ run, approval }: HelperApprovalProps) {
  const key = approvalKey(run, approval);
  const given = useGivenAnswer(key);
  // Both hooks have to stay above the early return for a settled request, as React needs the same
  // hooks in the same order at each render. While isUnsure is set, the buttons are left out and
  // the AnswerNote remains.
  const { sent, isUnsure } = useAnswer(approval.request_id);
  // The fields of ended are spread last, so they win over the pending ones that asInChat fills in.
  const settled = given?.ended && { ...asInChat(approval, false), ...given.ended };
  if (settled) return <SettledApproval approval={settled} isNews />;
  // Null means that nothing is under way. Any other value disables all three buttons, and the one
  // that matches it reads "Sending…": with "once", that is the last.
  const sending = given?.text ?? sent;
  // May be undefined. The request's own goal and node come first and the member's are the
  // fallback; an empty goal falls through too, an empty node does not.
  const helper = run.members.get(approval.member_id ?? '');
  const command = shownCommand(approval.command ?? '');
  // Also what is spoken. Without a description the command steps in: for "ls" the text reads "ls",
  // and the CommandBox is left out because it would say the same again.
  const description = oneLine(shownText(withoutHelperLabel(approval.description ?? ''))) || oneLine(command);
  // Deny calls this directly, while both ways to allow go through the row's press first.
  const answer = (choice: ApprovalChoice) => void answerApproval(run, approval, choice);
  return (
    <AskCard
      id={key}
      glyph="shield"
      heading="A helper needs your OK"
      helper={shownText(oneLine(helperTitle(approval.goal || helper?.goal)))}
      spoken={description}
    >
      <PlacePill node={approval.node ?? helper?.node} />
      {description ? (
        <LongText lines={3} style={type.body}>
          {description}
        </LongText>
      ) : null}
      {command && oneLine(command) !== description ? <CommandBox command={command} /> : null}
      <View>
        {isUnsure ? null : approval.hold ? (
          <ApprovalAnswers approval={asInChat(approval, sending !== null)} onAnswer={answer} />
        ) : (
          <AnswerRow>
            {(press) =>
              CHOICES.map(([choice, title]) => (
                <Button
                  key={choice}
                  kind={choice === 'once' ? 'primary' : 'secondary'}
                  size="md"
                  title={sending === choice ? 'Sending…' : title}
                  disabled={sending !== null}
                  style={styles.answer}
                  onPress={() => (choice === 'deny' ? answer(choice) : press(() => answer(choice)))}
                />
              ))
            }
          </AnswerRow>
        )}
        <AnswerNote id={approval.request_id} />
      </View>
    </AskCard>
  );
}

// All three fit side by side on most phones.
const styles = StyleSheet.create({ answer: { flexGrow: 1, paddingHorizontal: space(3) } });
