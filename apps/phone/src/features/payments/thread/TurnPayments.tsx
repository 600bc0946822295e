import { paymentAfterPart } from '@ruvo/client/payments/place-payments';
import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { CARD_WIDTH } from '#/design/layout-widths';
import { PaymentCard } from '#/features/payments/card/PaymentCard';
import type { turnSlots } from '#/features/thread/answer/turn-slots';

/** The payments that some of a turn's steps asked for; without steps, those that none of them did. */
export function TurnPayments({ payments, turn, calls }: ComponentProps<typeof turnSlots.Payments>) {
  if (payments.length === 0) return null;
  const steps = turn.steps.map((step) => ({ kind: 'tools' as const, key: step.id, calls: [step] }));
  const { after, trailing } = paymentAfterPart(steps, payments);
  const asked = calls?.flatMap(({ id }) => after.get(steps.findIndex(({ key }) => key === id)) ?? []);
  return (asked ?? trailing).map((payment) => (
    <View key={payment.id} style={CARD_WIDTH}>
      <PaymentCard p={payment} />
    </View>
  ));
}
