/*
 * Draws a row in an open chat that leads to payments waiting for their user somewhere else. The
 * chat's session id, the account's payments and the last expiry are narrowed to one list. An empty
 * list draws nothing. Otherwise its length picks the sentence, while its first payment decides the
 * link's words and where a press goes.
 */
import { pendingElsewhere } from '@ruvo/client/payments/payment-lists';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import type { OpenChat } from '#/features/chat/chat-slots';
import { useLastExpiry } from '#/features/payments/expiry';
import { sayOfPayment } from '#/features/payments/local-words';
import { trn } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { useSelected } from '#/state/useSelected';

/** Leads to the payments that wait for their user outside this chat. */
export function PaymentsElsewhere({ chat }: { chat: OpenChat }) {
  const sessionId = useSelected(chat.view, (state) => state.sessionId);
  const payments = useStore((state) => state.payments);
  // The last expiry stands in for the present moment. With payments that end at 1000 and 5000 it
  // stays 1000 from then until 5000, so the clock redraws this row when a payment runs out, not
  // each second.
  const waiting = pendingElsewhere(payments, sessionId, useLastExpiry(payments));
  const mostLines = useMostLines(2);
  const [first] = waiting;
  // This return must stay below the hooks: React needs the same ones to run on each draw, with or
  // without a payment.
  if (!first) return null;
  const text = verbatim(
    waiting.length === 1
      ? sayOfPayment('{merchant} payment is waiting for you', { merchant: first.merchant.name })
      : trn(waiting.length, 'one:{n} payment is waiting for you|other:{n} payments are waiting for you'),
  );
  // A payment without a session has no chat to open, so it leads to the history. The press below
  // makes the same choice, and the two must agree.
  const link = first.sessionId ? 'Open chat' : 'Review';
  return (
    <Press
      scale={0.99}
      accessibilityLabel={speak(text, link)}
      onPress={() => router.navigate(first.sessionId ? `/session/${first.sessionId}` : '/payments/history')}
      style={styles.row}
    >
      <Icon name="card-outline" size={16} color={colors.textDim} />
      <View style={styles.texts}>
        <Text numberOfLines={mostLines} style={styles.text}>
          {text}
        </Text>
        <Text style={styles.link}>{link}</Text>
      </View>
    </Press>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: 44,
      paddingVertical: space(2),
      paddingHorizontal: space(3),
      marginVertical: space(2),
      marginHorizontal: space(4),
      borderRadius: radius.md,
      backgroundColor: colors.hover,
    },
    texts: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space(2) },
    text: { ...type.small, flex: 1, color: colors.text },
    link: { ...type.small, fontWeight: weight.medium, color: colors.accentStrong },
  }),
);
