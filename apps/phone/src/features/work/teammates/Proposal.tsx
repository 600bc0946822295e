/*
 * Shows an action a teammate proposes, with its details, and lets somebody accept or reject it. A
 * press runs `decide`, which sends the verdict with `judge` through `giveAnswer` and hands the
 * updated task to `onDecided`. Whether buttons or an outcome appear depends on `task.accepted`, so
 * the caller must pass the updated task back in. The state of an answer on its way is looked up by
 * `task.id`, the same id that `AnswerNote` gets.
 */
import { ago } from '@ruvo/client/organization/ages';
import { previewRows } from '@ruvo/client/organization/approval-words';
import { proposalSummary } from '@ruvo/client/organization/teammate-rules';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import type { AgentTask } from '@ruvo/protocol/organization/work-records';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { AnswerNote } from '#/features/approvals/AnswerNote';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { ApprovalOutcomeRow } from '#/features/approvals/ApprovalOutcomeRow';
import { giveAnswer, useAnswer } from '#/features/approvals/answers';
import { Preview } from '#/features/work/approvals/Preview';
import { joined } from '#/i18n/joined';
import { say } from '#/i18n/say';
import { ostrel } from '#/state/connection/ostrel';
import type { Tell } from '#/state/connection/sure';
import { judge, proposalKey } from './teammate-actions';

interface ProposalProps {
  agentId: string;
  task: AgentTask;
  onDecided: (task: AgentTask) => void;
  /** Somebody else may have decided. */
  onFailed: () => void;
}

/** What a teammate would do, if somebody lets it. */
export function Proposal({ agentId, task, onDecided, onFailed }: ProposalProps) {
  const { title, detail } = proposalSummary(task);
  // `sent` is `'no'` or `'yes'` for the button that was pressed: that one shows as busy, and both
  // are disabled. While `isUnsure` holds for an open task, neither buttons nor an outcome show,
  // just the note at the end, so nobody answers twice.
  const { sent, isUnsure } = useAnswer(task.id);
  const decide = async (accepted: boolean) => {
    // `onDecided` runs inside the sending step, so it is reached only after `judge` has returned
    // the task.
    const send = async (tell: Tell) => onDecided(await judge(agentId, task, accepted, tell));
    // A falsy result means the answer didn't go through, and the caller is told so that it can
    // look at the current state.
    if (!(await giveAnswer(task.id, accepted, send))) onFailed();
  };

  // Null and undefined both mean undecided. `false` is a decision, so a plain `!task.accepted`
  // would offer the buttons again on a rejected task.
  const isOpen = task.accepted === null || task.accepted === undefined;
  // An empty detail leaves just the age. The age is measured against the server's time, so a wrong
  // clock on the phone doesn't distort it.
  const about = joined(detail && shownText(detail), ago(task.createdAt, ostrel.serverTime.now(), say));
  return (
    <Card style={styles.card}>
      <CardHead icon="bulb-outline" title={verbatim(shownText(title))} subtitle={verbatim(about)} lines={0} />
      <Preview rows={previewRows(task.proposal?.args)} />
      {isOpen && !isUnsure ? (
        <AnswerRow key={proposalKey(task)} style={styles.buttons}>
          {(press) => (
            <>
              <Button
                kind="secondary"
                size="sm"
                title="Reject"
                busy={sent === 'no'}
                disabled={sent !== null}
                onPress={() => press(() => void decide(false))}
              />
              <Button
                size="sm"
                title="Accept"
                busy={sent === 'yes'}
                disabled={sent !== null}
                onPress={() => press(() => void decide(true))}
              />
            </>
          )}
        </AnswerRow>
      ) : null}
      {isOpen ? null : (
        <ApprovalOutcomeRow
          kind={task.accepted ? 'approved' : 'denied'}
          label={task.accepted ? 'Accepted' : 'Rejected'}
        />
      )}
      <AnswerNote id={task.id} />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  buttons: { justifyContent: 'flex-end' },
});
