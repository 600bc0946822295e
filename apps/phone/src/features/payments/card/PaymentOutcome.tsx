/*
 * Shows what there is to say about a payment after the decision on it: who vouches for it, what it
 * was paid with, its reference, and the steps still open to the user. Each part depends on the
 * payment's own fields and is left out when they give it nothing, so several parts or none may
 * show. The parts with buttons start their work through tryTo under a name, 'continue' or
 * 'cancel', and look for that same name in the doing list of usePaymentWork to show the button as
 * busy.
 */
import { paidWithLine } from '@ruvo/client/payments/payment-view';
import { type Payment, USER_CANCELABLE_STATUSES } from '@ruvo/protocol/payments/payment';
import { verificationText } from '@ruvo/protocol/payments/payment-words';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Pill } from '#/design/status/Pill';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { useBankStep } from '#/features/payments/bank-steps';
import { sayOfPayment } from '#/features/payments/local-words';
import { cancelPayment, continueAtBank } from '#/features/payments/payment-actions';
import { tryTo, usePaymentWork } from '#/features/payments/payment-work';
import { hasReceipt, ReceiptLink } from '#/features/payments/ReceiptLink';
import { useStore } from '#/state/account/account-store';

/** What became of a payment, and what can still be done about it. */
export function PaymentOutcome({ p, awaitsUser }: { p: Payment; awaitsUser: boolean }) {
  const paidWith = paidWithLine(p, sayOfPayment);
  return (
    <>
      <Proofs p={p} />
      {paidWith ? <Text style={type.small}>{verbatim(paidWith)}</Text> : null}
      {p.reference ? (
        <Text selectable style={type.small}>
          {verbatim(sayOfPayment('Order {reference}', { reference: p.reference }))}
        </Text>
      ) : null}
      {p.status === 'requires_action' && awaitsUser ? <AtBank p={p} /> : null}
      {USER_CANCELABLE_STATUSES.includes(p.status) ? <Cancelable p={p} /> : null}
    </>
  );
}

/**
 * Statuses in which a verification is worth showing. The refunded ones belong here because money
 * must have gone out before it could come back.
 */
const MONEY_WENT = ['succeeded', 'partially_refunded', 'refunded'];

/** Who says so. */
function Proofs({ p }: { p: Payment }) {
  const isAuto = p.approvedVia === 'auto';
  // This is false for any other status, so the pill stays away even if verificationText would have
  // words for the payment.
  const verified = MONEY_WENT.includes(p.status) && verificationText(p);
  // Word from 'ostrel' is shown dim and with a speech bubble, where any other verifier gets the
  // 'ok' tone and the pill's own icon.
  const isHearsay = p.verifiedBy === 'ostrel';
  // Without this an empty row would still be a child of the parent's layout.
  if (!isAuto && !verified && !hasReceipt(p)) return null;
  return (
    <View style={styles.proofs}>
      {isAuto ? <Pill lines={2} icon="flash-outline" label="Approved by Auto mode" /> : null}
      {verified ? (
        <Pill
          lines={2}
          tone={isHearsay ? 'dim' : 'ok'}
          icon={isHearsay ? 'chatbubble-ellipses-outline' : undefined}
          label={verified}
        />
      ) : null}
      {hasReceipt(p) ? <ReceiptLink p={p} /> : null}
    </View>
  );
}

/** The bank wants to hear from its customer. */
function AtBank({ p }: { p: Payment }) {
  const processor = useStore(({ paymentsConfig }) => paymentsConfig?.processor);
  const { doing } = usePaymentWork(p);
  // While there is a bank step for this payment the button goes away and only the text stays, so
  // the step can't be started a second time from here.
  const isThere = useBankStep(p.id) !== undefined;
  // Both conditions have to hold. Until the config has loaded, processor is undefined and the
  // wording without the browser is used.
  const inBrowser = p.route === 'network_token' && processor === 'stripe';
  return (
    <View style={styles.part}>
      <Text style={type.small}>
        {inBrowser
          ? 'Your bank needs to confirm this payment — continue in the browser.'
          : 'Your bank needs to confirm this payment before it goes through.'}
      </Text>
      {isThere ? null : (
        <Button
          size="md"
          title={inBrowser ? 'Continue in browser' : 'Continue'}
          busy={doing.includes('continue')}
          onPress={() => void tryTo('continue', p, () => continueAtBank(p))}
          style={styles.button}
        />
      )}
    </View>
  );
}

function Cancelable({ p }: { p: Payment }) {
  // The doing list may name other work on the same payment; this button turns busy for 'cancel'
  // alone.
  const { doing } = usePaymentWork(p);
  const { name: merchant } = p.merchant;
  return (
    <View style={styles.part}>
      <Text style={type.small}>
        {verbatim(
          sayOfPayment('Changed your mind? Cancel before {merchant} completes it; nothing is charged.', {
            merchant,
          }),
        )}
      </Text>
      <Button
        kind="secondary"
        size="md"
        title="Cancel payment"
        busy={doing.includes('cancel')}
        onPress={() => void tryTo('cancel', p, () => cancelPayment(p))}
        style={styles.button}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  proofs: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space(2) },
  part: { gap: space(2) },
  button: { alignSelf: 'flex-start' },
});
