import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { CARD_WIDTH } from '#/design/layout-widths';
import { PaymentCard } from '#/features/payments/card/PaymentCard';
import type { turnSlots } from '#/features/thread/answer/turn-slots';

/** The payments that these steps asked for. */
export const TurnPayments = ({ payments, calls }: ComponentProps<typeof turnSlots.Payments>) =>
  calls
    .flatMap(({ id }) => payments.get(id) ?? [])
    .map((payment) => (
      <View key={payment.id} style={CARD_WIDTH}>
        <PaymentCard p={payment} />
      </View>
    ));
