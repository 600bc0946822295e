import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { space } from '#/design/theme';
import { HoldToApprove } from '#/features/approvals/HoldToApprove';
import { useStill } from '#/features/approvals/useStill';

interface ActionAnswersProps {
  /** The question still stands. */
  open: boolean;
  /** What is allowed, for the phone's own question. */
  prompt: string;
  mayAllow: boolean;
  /** Throws when it failed. */
  onAllow: () => Promise<void>;
  onDecline: () => Promise<void>;
  onLater: () => void;
}

export function ActionAnswers({ open, prompt, mayAllow, onAllow, onDecline, onLater }: ActionAnswersProps) {
  /** What is being sent. Until that has ended, nothing else is. */
  const [answer, setAnswer] = useState<'allow' | 'decline' | null>(null);
  const buttons = useRef<View>(null);
  const { isStill, ifStill } = useStill(buttons);
  const send = (choice: 'allow' | 'decline') => {
    setAnswer(choice);
    return (choice === 'allow' ? onAllow() : onDecline()).finally(() => setAnswer(null));
  };
  return (
    <View
      ref={buttons}
      role="group"
      aria-disabled={!isStill}
      style={[styles.buttons, { pointerEvents: isStill ? 'auto' : 'none' }]}
    >
      {mayAllow ? (
        <HoldToApprove
          label="Hold + confirm to approve"
          prompt={prompt}
          biometric={false}
          verifiesInside
          disabled={!open || answer !== null}
          onApproved={() => send('allow')}
        />
      ) : null}
      <View style={styles.pair}>
        <Button kind="ghost" title="Later" style={styles.half} onPress={onLater} />
        <Button
          kind="secondary"
          title="Decline"
          busy={answer === 'decline'}
          disabled={!open || answer !== null}
          style={styles.half}
          onPress={() => ifStill(() => void send('decline'))}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { gap: space(2) },
  pair: { flexDirection: 'row', gap: space(2) },
  half: { flex: 1 },
});
