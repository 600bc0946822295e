import { capWarning } from '@ruvo/client/payments/spending';
import { formatMoney } from '@ruvo/protocol/payments/money';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { StyleSheet, View } from 'react-native';
import { Glyph } from '#/design/icons/Glyph';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { BesideLine } from '#/features/approvals/BesideLine';
import { overLimitText } from '#/features/payments/limit-words';
import { say } from '#/features/payments/local-words';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';

/** What a payment does to its user's spending limits. */
export function LimitNotes({ p }: { p: Payment }) {
  if (p.overLimit === undefined) return <Estimate p={p} />;
  const { amountMinor, currency } = p.cap ?? p;
  const text = p.overLimit && overLimitText(p.overLimit, formatMoney(amountMinor, currency));
  if (!text) return null;
  return (
    <View style={styles.box}>
      <BesideLine>
        <Glyph name="shield" size={16} color={colors.warnText} />
      </BesideLine>
      <Text style={styles.text}>{verbatim(text)}</Text>
    </View>
  );
}

/** For servers that don't judge the limits themselves. */
function Estimate({ p }: { p: Payment }) {
  const warning = useStore(({ settings, payments }) => capWarning(p, settings, payments, clock.now(), say));
  return warning ? <Text style={styles.warning}>{verbatim(warning)}</Text> : null;
}

const styles = themed(() =>
  StyleSheet.create({
    box: {
      flexDirection: 'row',
      gap: space(2),
      padding: space(3),
      borderRadius: radius.field,
      backgroundColor: colors.warnSoft,
    },
    text: { ...type.small, flex: 1, color: colors.text },
    warning: { ...type.small, color: colors.warnText },
  }),
);
