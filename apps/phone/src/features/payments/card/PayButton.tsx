import { canApprove } from '@ruvo/client/payments/payment-choices';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { textWidth } from '#/design/text/text-width';
import { verbatim } from '#/design/text/verbatim';
import { size } from '#/design/theme';
import { asShown } from '#/features/approvals/as-shown';
import { HoldToApprove } from '#/features/approvals/HoldToApprove';
import { localWords, sayOfPayment } from '#/features/payments/local-words';
import { pay } from '#/features/payments/payment-actions';
import { latest, tryTo, usePaymentWork } from '#/features/payments/payment-work';
import type { usePaymentChoice } from '#/features/payments/usePaymentChoice';
import { shownMoney } from '#/i18n/money';
import { noBiometrics } from '#/platform/biometrics';
import { addCardFor } from './MethodPicker';

type Choice = ReturnType<typeof usePaymentChoice>;

interface PayButtonProps {
  p: Payment;
  choice: Choice;
}

/** Pays as it is chosen, or leads to what is missing for that. Nothing where the payment can't be approved. */
export function PayButton({ p, choice: chosen }: PayButtonProps) {
  const { kind, cards, card, needsCard, raise, isUnsure } = chosen;
  const { doing } = usePaymentWork(p);
  const { label, prompt } = wordsOf(asShown(p), chosen);
  const flexBasis = (BESIDE_LABEL + textWidth(label, size.ui)) * useFontScale(CHROME_MAX_SCALE);
  if (!kind || !canApprove(chosen)) return null;
  // Nothing else may come under the finger that has held it.
  if (isUnsure) return <Button size="md" busy title="Processing…" style={[styles.hold, { flexBasis }]} />;
  if (needsCard && cards && !card) {
    return <Button size="md" title="Add a card to pay" onPress={() => addCardFor(p)} />;
  }
  const choice = { route: kind, paymentMethodId: needsCard && card ? card.id : null, raise };
  const approve = async () => {
    const isDone = await tryTo('pay', p, () => pay(p, choice, prompt));
    // The card says why.
    if (!isDone || latest(p).status === 'failed') throw new Error('');
  };
  return (
    <View style={[styles.hold, { flexBasis }]}>
      <HoldToApprove
        // A hold approves what its user saw when it began, and ends with it.
        key={JSON.stringify([p, choice])}
        compact
        biometric={false}
        verifiesInside
        label={verbatim(label)}
        prompt={prompt}
        disabled={noBiometrics !== null || doing.includes('pay') || (needsCard && !card)}
        onApproved={approve}
      />
    </View>
  );
}

/** What the button says, and then the phone when it asks for its owner's finger or face. */
function wordsOf(p: Payment, { raise, overLimit }: Pick<Choice, 'raise' | 'overLimit'>) {
  const amount = shownMoney(p.amountMinor, p.currency);
  // A long name would push the amount out of the phone's question, where that names it last.
  const merchant = clipText(p.merchant.name, 60);
  if (!raise || !overLimit) {
    return {
      label: sayOfPayment('Hold to pay {amount}', { amount }),
      prompt: sayOfPayment('Pay {amount} to {merchant}', { amount, merchant }),
    };
  }
  const { perPurchaseMinor, monthlyMinor, currency } = raise;
  const isPerPurchase = perPurchaseMinor > overLimit.perPurchaseMinor;
  const per = shownMoney(isPerPurchase ? perPurchaseMinor : monthlyMinor, currency);
  return {
    label: localWords('holdRaise', { amount }),
    prompt: localWords('raisePrompt', { per, amount, merchant }),
  };
}

/** The picture, and the room around both. */
const BESIDE_LABEL = 60;

const styles = StyleSheet.create({ hold: { flexGrow: 1, flexShrink: 1 } });
