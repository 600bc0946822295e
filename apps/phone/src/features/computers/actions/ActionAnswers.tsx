/*
 * Draws the ways to answer a question: a hold that approves, with Later and Decline below it. What
 * was already sent comes from useAnswer by the question's id, not from state kept here. Later and
 * Decline go through the row's press, while the hold reports straight to onAllow.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { space } from '#/design/theme';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { useAnswer } from '#/features/approvals/answers';
import { HoldToApprove } from '#/features/approvals/HoldToApprove';

interface ActionAnswersProps {
  /** Of the question. */
  id: string;
  /** It still stands. */
  open: boolean;
  /** What is allowed, for the phone's own question. */
  prompt: string;
  /**
   * False leaves the hold out altogether; declining and postponing remain.
   */
  mayAllow: boolean;
  /** Throws when it failed. */
  onAllow: () => Promise<void>;
  onDecline: () => Promise<void>;
  onLater: () => void;
}

export function ActionAnswers({
  id,
  open,
  prompt,
  mayAllow,
  onAllow,
  onDecline,
  onLater,
}: ActionAnswersProps) {
  const { sent, isUnsure } = useAnswer(id);
  // One answer at a time: a sent one turns off both hold and Decline, as does a question that no
  // longer stands. Later stays usable, since it sends nothing.
  const isOff = !open || sent !== null;
  return (
    <AnswerRow style={styles.buttons}>
      {(press) => (
        <>
          {mayAllow && !isUnsure ? (
            <HoldToApprove
              label="Hold + confirm to approve"
              prompt={prompt}
              biometric={false}
              verifiesInside
              disabled={isOff}
              onApproved={onAllow}
            />
          ) : null}
          <View style={styles.pair}>
            <Button kind="ghost" title="Later" style={styles.half} onPress={() => press(onLater)} />
            <Button
              kind="secondary"
              title="Decline"
              busy={sent === 'no' && !isUnsure}
              disabled={isOff}
              style={styles.half}
              onPress={() => press(() => void onDecline())}
            />
          </View>
        </>
      )}
    </AnswerRow>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'column', flexWrap: 'nowrap' },
  pair: { flexDirection: 'row', gap: space(2) },
  half: { flex: 1 },
});
