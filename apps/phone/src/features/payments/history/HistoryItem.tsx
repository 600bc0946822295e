import {
  canRefund,
  dateLabel,
  paidWithLine,
  REFUND_BY_MERCHANT_TEXT,
  refundsViaMerchant,
  statusTone,
} from '@ruvo/client/payments/payment-view';
import { type Payment, USER_CANCELABLE_STATUSES } from '@ruvo/protocol/payments/payment';
import { methodLabel, paymentStatusText, verificationText } from '@ruvo/protocol/payments/payment-words';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Icon } from '#/design/icons/Icon';
import { Stagger } from '#/design/motion/Stagger';
import { confirm } from '#/design/overlays/dialog';
import { Pill } from '#/design/status/Pill';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { BesideLine } from '#/features/approvals/BesideLine';
import { PaymentFailure } from '#/features/payments/card/PaymentFailure';
import { sayOfPayment } from '#/features/payments/local-words';
import { cancelPayment, refundPayment } from '#/features/payments/payment-actions';
import { tryTo, usePaymentWork } from '#/features/payments/payment-work';
import { hasReceipt, ReceiptLink } from '#/features/payments/ReceiptLink';
import { joined } from '#/i18n/joined';
import { shownMoney } from '#/i18n/money';
import { PaymentLine } from './PaymentLine';

interface HistoryItemProps {
  p: Payment;
  index: number;
}

/** A payment that waits for nobody any more. */
export const HistoryItem = memo(({ p, index }: HistoryItemProps) => {
  const { status, reference, createdAt } = p;
  const verified = verificationText(p);
  const facts = joined(
    paidWithLine(p, sayOfPayment),
    reference && sayOfPayment('Order {reference}', { reference }),
    dateLabel(createdAt),
  );
  return (
    <Stagger i={index} style={styles.item}>
      <PaymentLine level={2} p={p} />
      <Pill
        lines={3}
        tone={statusTone(status)?.tone}
        label={paymentStatusText(p, sayOfPayment, shownMoney) ?? status}
      />
      {verified ? <Text style={type.small}>{verified}</Text> : null}
      <Text style={type.caption}>{verbatim(facts)}</Text>
      {refundsViaMerchant(p) ? <RefundNote /> : null}
      {hasReceipt(p) || canRefund(p) ? (
        <View style={styles.actions}>
          {hasReceipt(p) ? <ReceiptLink p={p} /> : null}
          {canRefund(p) ? <RefundButton p={p} /> : null}
        </View>
      ) : null}
      {USER_CANCELABLE_STATUSES.includes(status) ? <Cancelable p={p} /> : null}
      <PaymentFailure p={p} />
    </Stagger>
  );
});

const RefundNote = () => (
  <View style={styles.note}>
    <BesideLine>
      <Icon name="information-circle-outline" size={14} color={colors.textDim} />
    </BesideLine>
    <Text style={[type.small, styles.text]}>{REFUND_BY_MERCHANT_TEXT}</Text>
  </View>
);

function RefundButton({ p }: { p: Payment }) {
  const { doing } = usePaymentWork(p);
  const { merchant, amountCapturedMinor, amountRefundedMinor, currency, method } = p;
  const refund = async () => {
    const isSure = await confirm({
      title: verbatim(sayOfPayment('Refund {merchant}?', { merchant: merchant.name })),
      message: verbatim(
        sayOfPayment('{amount} goes back to {method}. Refunds usually show up in 5–10 days.', {
          amount: shownMoney(amountCapturedMinor - amountRefundedMinor, currency),
          method: methodLabel(method),
        }),
      ),
      action: 'Refund',
      destructive: true,
    });
    if (isSure) void tryTo('refund', p, () => refundPayment(p));
  };
  return (
    <Button
      kind="secondary"
      size="sm"
      title="Refund"
      accessibilityLabel={speak('Refund', verbatim(merchant.name))}
      busy={doing.includes('refund')}
      onPress={refund}
      style={styles.end}
    />
  );
}

function Cancelable({ p }: { p: Payment }) {
  const { doing } = usePaymentWork(p);
  return (
    <View style={styles.actions}>
      <Text style={[type.small, styles.text]}>
        Not completed by the merchant yet. Cancel and nothing is charged.
      </Text>
      <Button
        kind="secondary"
        size="sm"
        title="Cancel"
        accessibilityLabel={speak('Cancel', verbatim(p.merchant.name))}
        busy={doing.includes('cancel')}
        onPress={() => void tryTo('cancel', p, () => cancelPayment(p))}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  item: { gap: space(2), paddingVertical: space(4) },
  note: { flexDirection: 'row', gap: space(1.5) },
  text: { flex: 1 },
  actions: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
  end: { marginStart: 'auto' },
});
