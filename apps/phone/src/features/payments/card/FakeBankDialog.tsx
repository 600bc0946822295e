/*
 * Shows a sheet for as long as a simulated bank step waits for this payment and the screen is in
 * front. The step comes from the shared store in bank-steps, and each button settles its promise
 * through the step's answer function, which lets the waiting confirmation go on. Closing the sheet
 * counts as cancelling.
 */
import type { Payment } from '@ruvo/protocol/payments/payment';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Sheet } from '#/design/overlays/Sheet';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { useBankStep } from '#/features/payments/bank-steps';
import { sayOfPayment } from '#/features/payments/local-words';
import { shownMoney } from '#/i18n/money';

/** Plays the bank of a simulated card. Of all the cards that show the payment, the one in front does. */
export function FakeBankDialog({ p: { id, amountMinor, currency, merchant } }: { p: Payment }) {
  // Undefined when no step is under way and also during a Stripe step, so in both cases the sheet
  // stays shut.
  const answer = useBankStep(id)?.answer;
  // Losing focus or unmounting during a step runs the cleanup below, which rejects the step as
  // cancelled. After "Complete" or "Fail" the same cleanup calls answer(null) too, but the promise
  // is already settled and keeps its first result.
  const isSeen = useScreenFocused();
  // Who leaves hasn't confirmed anything.
  useEffect(() => (answer && isSeen ? () => answer(null) : undefined), [answer, isSeen]);
  const amount = shownMoney(amountMinor, currency);
  return (
    <Sheet
      open={Boolean(answer) && isSeen}
      onClose={() => answer?.(null)}
      title="Your bank"
      footer={
        <View style={styles.answers}>
          <Button title="Complete authentication" onPress={() => answer?.('complete')} />
          <Button kind="secondary" title="Fail authentication" onPress={() => answer?.('fail')} />
          <Button kind="ghost" title="Cancel" onPress={() => answer?.(null)} />
        </View>
      }
    >
      <View style={styles.texts}>
        <Text style={type.small}>Test mode · simulated 3-D Secure check</Text>
        <Text style={type.body}>
          {verbatim(
            sayOfPayment('Confirm the payment of {amount} to {merchant}.', {
              amount,
              merchant: merchant.name,
            }),
          )}
        </Text>
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  texts: { gap: space(2), paddingBottom: space(2) },
  answers: { gap: space(2) },
});
