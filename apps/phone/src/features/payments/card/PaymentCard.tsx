/*
 * Shows one payment from proposal to outcome, choosing its heading, text size and lower half by
 * whether it is still open to a decision. Texts are drawn from the asShown form of the payment,
 * while the parts that act on it get the payment itself. The simulated bank's dialog sits beside
 * the card, so it can open in either state.
 */
import { capNote } from '@ruvo/client/payments/spending';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { memo, useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { haptic, paymentFeedback } from '#/design/buttons/haptic';
import { cardIn } from '#/design/motion/entrances';
import { RESIZING } from '#/design/motion/resizing';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { asShown } from '#/features/approvals/as-shown';
import { LongText } from '#/features/approvals/LongText';
import { useAwaitsUser } from '#/features/payments/expiry';
import { sayOfPayment } from '#/features/payments/local-words';
import { shownMoney } from '#/i18n/money';
import { FakeBankDialog } from './FakeBankDialog';
import { FlightDetails } from './FlightDetails';
import { PaymentFailure } from './PaymentFailure';
import { PaymentForm } from './PaymentForm';
import { PaymentItems } from './PaymentItems';
import { PaymentOutcome } from './PaymentOutcome';
import { ProposedHead, SettledHead } from './payment-heads';

interface PaymentCardProps {
  p: Payment;
  /**
   * The card is memoized and compares this by identity, so a parent that makes a new function in
   * each render redraws the card each time.
   */
  onOpenChat?: () => void;
}

/** A purchase of the assistant, wherever it shows: first the question whether to pay, later what became of it. */
export const PaymentCard = memo(({ p, onOpenChat }: PaymentCardProps) => {
  const awaitsUser = useAwaitsUser(p);
  // Both conditions count. A proposed payment that no longer awaits its user gets the settled
  // heading and the outcome instead of the form, and one that awaits its user in another status is
  // raised but offers no form either.
  const isOpen = p.status === 'proposed' && awaitsUser;
  const limitNote = capNote(p, sayOfPayment, shownMoney);
  const shown = asShown(p);
  // Takes the raw status, so feedback follows changes of the payment and not the way it is worded.
  useStatusFeedback(p.status);
  return (
    <Animated.View entering={cardIn()} layout={RESIZING}>
      <Card raised={awaitsUser} style={styles.card}>
        <Live>{isOpen ? <ProposedHead p={shown} /> : <SettledHead p={shown} />}</Live>
        {p.newMerchant && p.status === 'proposed' ? (
          <Pill lines={2} icon="sparkles-outline" label="First payment to this merchant" />
        ) : null}
        <LongText lines={6} style={isOpen ? type.body : type.small}>
          {shown.purpose}
        </LongText>
        <PaymentItems p={shown} />
        {limitNote ? <Text style={type.small}>{verbatim(limitNote)}</Text> : null}
        <FlightDetails p={shown} />
        {isOpen ? (
          <PaymentForm p={p} onOpenChat={onOpenChat} />
        ) : (
          <PaymentOutcome p={p} awaitsUser={awaitsUser} />
        )}
        <PaymentFailure p={p} />
      </Card>
      <FakeBankDialog p={p} />
    </Animated.View>
  );
});

/** One card is felt, however many show the payment. */
function useStatusFeedback(status: string) {
  const isSeen = useScreenFocused();
  // Undefined until the first effect has run, so a card that has just been mounted reports no
  // earlier status.
  const last = useRef<string>(undefined);
  useEffect(() => {
    const feedback = paymentFeedback(last.current, status);
    // Recorded even when the screen isn't in front. If a payment goes from "proposed" to "failed"
    // behind another screen, coming back runs the effect with "failed" on both sides, so the
    // missed change isn't replayed.
    last.current = status;
    if (feedback && isSeen) void haptic[feedback]();
  }, [status, isSeen]);
}

const styles = StyleSheet.create({ card: { gap: space(3) } });
