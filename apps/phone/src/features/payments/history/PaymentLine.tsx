import { shownCommand } from '@ruvo/protocol/approvals/shown-command';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { StyleSheet, View } from 'react-native';
import { styles as kit } from '#/design/styles';
import { CHROME_MAX_SCALE, ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { shownMoney } from '#/i18n/money';

/** Who got, or wants, how much for what. */
export const PaymentLine = ({ p, level }: { p: Payment; level: 2 | 3 }) => (
  <View style={styles.line}>
    <View style={styles.texts}>
      <Text
        role="heading"
        aria-level={level}
        numberOfLines={useMostLines(1)}
        maxFontSizeMultiplier={ROW_MAX_SCALE}
        style={kit.rowTitle}
      >
        {verbatim(shownCommand(p.merchant.name))}
      </Text>
      <Text numberOfLines={useMostLines(2)} maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.small}>
        {verbatim(shownCommand(p.purpose))}
      </Text>
    </View>
    <Text
      maxFontSizeMultiplier={CHROME_MAX_SCALE}
      style={[
        kit.rowTitle,
        styles.amount,
        p.status === 'refunded' && { textDecorationLine: 'line-through', color: colors.textDim },
      ]}
    >
      {verbatim(shownMoney(p.amountMinor, p.currency))}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: space(3) },
  texts: { flex: 1, gap: 1 },
  amount: { fontVariant: ['tabular-nums'] },
});
