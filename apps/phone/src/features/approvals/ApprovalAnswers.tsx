/*
 * Draws the answers to one approval and reports the choice through `onAnswer`. The buttons that
 * allow go through the `press` of `AnswerRow`, a denial goes straight to `answer`, and a finished
 * hold skips both and calls `onAnswer` itself. While the approval is 'sending' the controls are
 * disabled or busy. Once a button has answered, the unmounting of the question calls `comeOver`.
 */
import type { TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { comeOver } from '#/design/buttons/second-press';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { AnswerRow } from './AnswerRow';
import { changesInstructions, subjectOf } from './approval-words';
import { HoldToApprove } from './HoldToApprove';
import { useAttempt } from './useAttempt';

interface ApprovalAnswersProps {
  approval: TurnApproval;
  onAnswer: (choice: ApprovalChoice) => void;
}

const LASTING = { always: 'Always allow this', session: 'Allow for this chat' };

/** Nothing that lasts is offered beside a hold, and instructions are changed one by one. */
function lastingChoice(approval: TurnApproval): keyof typeof LASTING | undefined {
  if (approval.hold || changesInstructions(approval)) return undefined;
  // The order here decides, not that of `approval.choices`: with both on offer 'always' is shown
  // and 'session' isn't.
  return (['always', 'session'] as const).find((choice) => approval.choices.includes(choice));
}

/** The buttons of a question. Each says to a screen reader what it allows. */
export function ApprovalAnswers({ approval, onAnswer }: ApprovalAnswersProps) {
  const isSending = approval.state === 'sending';
  // Serves as the key of `HoldToApprove`: when it changes, React mounts a new one, whose state
  // starts afresh.
  const attempt = useAttempt(isSending);
  const lasting = lastingChoice(approval);
  const subject = subjectOf(approval);
  // Adds the subject to what is spoken, as several questions could each have a button "Deny".
  const named = (title: string) => speak(title, verbatim(subject));
  // A ref, because the clean-up below is made at the first draw and still has to see an answer
  // given later.
  const isAnswered = useRef(false);
  // What comes in place of the question, or moves up from below, lies under the finger that has answered it.
  useEffect(() => () => void (isAnswered.current && comeOver()), []);
  const answer = (choice: ApprovalChoice) => {
    // Set before `onAnswer`, which may take the question away; the clean-up then has to find it
    // set.
    isAnswered.current = true;
    if (choice === 'deny') haptic.warn();
    else haptic.success();
    onAnswer(choice);
  };
  return (
    <AnswerRow style={styles.answers}>
      {(press) => (
        <>
          {lasting ? (
            <Button
              kind="ghost"
              size="sm"
              title={LASTING[lasting]}
              accessibilityLabel={named(LASTING[lasting])}
              disabled={isSending}
              onPress={() => press(() => answer(lasting))}
              style={styles.lasting}
            />
          ) : null}
          <View style={[styles.pair, approval.hold && styles.wide]}>
            <Button
              kind="secondary"
              size="md"
              title="Deny"
              accessibilityLabel={named('Deny')}
              disabled={isSending}
              onPress={() => answer('deny')}
            />
            {approval.hold ? (
              <View style={styles.hold}>
                <HoldToApprove
                  key={attempt}
                  compact
                  label="Hold to allow"
                  prompt={subject}
                  disabled={isSending}
                  onApproved={() => onAnswer('once')}
                />
              </View>
            ) : (
              <Button
                size="md"
                title="Allow once"
                accessibilityLabel={named('Allow once')}
                busy={isSending}
                onPress={() => press(() => answer('once'))}
              />
            )}
          </View>
        </>
      )}
    </AnswerRow>
  );
}

/**
 * Beside a hold the pair takes the width that is left, and `hold` grows from a basis of 170 or
 * wraps below "Deny" where that doesn't fit. Otherwise the automatic margin pushes the pair to the
 * end.
 */
const styles = StyleSheet.create({
  answers: { alignItems: 'center' },
  // Its title begins where the texts do.
  lasting: { marginStart: -space(3) },
  pair: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: space(2),
    maxWidth: '100%',
    marginStart: 'auto',
  },
  wide: { flex: 1 },
  hold: { flexGrow: 1, flexShrink: 1, flexBasis: 170 },
});
