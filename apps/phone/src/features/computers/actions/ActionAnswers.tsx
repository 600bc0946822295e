import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { space } from '#/design/theme';
import { HoldToApprove } from '#/features/approvals/HoldToApprove';
import { useStill } from '#/features/approvals/useStill';

interface ActionAnswersProps {
  /** What is allowed, for the phone's own question. */
  prompt: string;
  mayAllow: boolean;
  /** Throws when it failed. */
  onAllow: () => Promise<void>;
  onDecline: () => Promise<void>;
  onLater: () => void;
}

export function ActionAnswers({ prompt, mayAllow, onAllow, onDecline, onLater }: ActionAnswersProps) {
  const [isDeclining, setDeclining] = useState(false);
  const buttons = useRef<View>(null);
  const { isStill, ifStill } = useStill(buttons);
  async function decline() {
    setDeclining(true);
    await onDecline();
    setDeclining(false);
  }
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
          disabled={isDeclining}
          onApproved={onAllow}
        />
      ) : null}
      <View style={styles.pair}>
        <Button kind="ghost" title="Later" style={styles.half} onPress={onLater} />
        <Button
          kind="secondary"
          title="Decline"
          busy={isDeclining}
          style={styles.half}
          onPress={() => ifStill(() => void decline())}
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
