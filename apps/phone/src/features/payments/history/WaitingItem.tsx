import type { Payment } from '@ruvo/protocol/payments/payment';
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Icon } from '#/design/icons/Icon';
import { Card } from '#/design/surfaces/Card';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { PaymentCard } from '#/features/payments/card/PaymentCard';
import { PaymentFailure } from '#/features/payments/card/PaymentFailure';
import { useTimeLeft } from '#/features/payments/expiry';
import { localWords } from '#/features/payments/local-words';
import { declinePayment } from '#/features/payments/payment-actions';
import { tryTo, usePaymentWork } from '#/features/payments/payment-work';
import { PaymentLine } from './PaymentLine';

/** A payment that waits for its user, in short. */
export function WaitingItem({ p }: { p: Payment }) {
  const [isExpanded, setExpanded] = useState(false);
  const { doing } = usePaymentWork(p);
  if (isExpanded) return <PaymentCard p={p} />;
  const { sessionId } = p;
  const review = () => {
    if (sessionId) router.navigate(`/session/${encodeURIComponent(sessionId)}`);
    else setExpanded(true);
  };
  const named = (title: string) => speak(verbatim(title), verbatim(p.merchant.name));
  const [decline, look] = [localWords('waiting.decline'), localWords('waiting.review')];
  return (
    <Card style={styles.card}>
      <PaymentLine level={3} p={p} />
      <TimeLeft p={p} />
      <PaymentFailure p={p} />
      <AnswerRow style={styles.answers}>
        {(press) => (
          <>
            <Button
              kind="ghost"
              size="md"
              title={verbatim(decline)}
              accessibilityLabel={named(decline)}
              busy={doing.includes('decline')}
              onPress={() => press(() => void tryTo('decline', p, () => declinePayment(p)))}
            />
            <Button
              size="md"
              title={verbatim(look)}
              accessibilityLabel={named(look)}
              onPress={() => press(review)}
            />
          </>
        )}
      </AnswerRow>
    </Card>
  );
}

/** Alone, so that each second redraws no more. */
const TimeLeft = ({ p }: { p: Payment }) => (
  <View style={styles.time}>
    <Icon name="time-outline" size={14} color={colors.warnText} />
    <Text role="timer" style={styles.left}>
      {verbatim(useTimeLeft(p))}
    </Text>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3) },
    time: { flexDirection: 'row', alignItems: 'center', gap: space(1.5) },
    left: { ...type.small, flexShrink: 1, fontVariant: ['tabular-nums'], color: colors.warnText },
    answers: { justifyContent: 'flex-end' },
  }),
);
