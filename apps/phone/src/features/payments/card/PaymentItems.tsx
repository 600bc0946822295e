/*
 * Lists what a payment is for, one row with a label and an amount for each item, and closes with a
 * row for the whole sum. Items pass through itemLine together with the payment's currency and the
 * money formatter. The sum is formatted from the payment's own amountMinor; it isn't added up from
 * the items here. With no items, which is also the default, the sum stands alone and without the
 * line above it.
 */
import { itemLine } from '@ruvo/client/payments/payment-view';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { StyleSheet, View } from 'react-native';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useWordWidth } from '#/design/text/useWordWidth';
import { textOf, verbatim, type Words } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { LongText } from '#/features/approvals/LongText';
import { shownMoney } from '#/i18n/money';

/** What the money is for, line by line. */
export const PaymentItems = ({ p: { items = [], currency, amountMinor } }: { p: Payment }) => (
  <View style={styles.items}>
    {items.map((item, index) => {
      const { label, amount } = itemLine(item, currency, shownMoney);
      return <Line key={index} label={verbatim(label)} amount={amount} />;
    })}
    <View style={items.length > 0 && styles.sum}>
      <Line label="Total" amount={shownMoney(amountMinor, currency)} isSum />
    </View>
  </View>
);

interface LineProps {
  label: Words;
  /**
   * Null or an empty text leaves the amount out, and the label has the row to itself.
   */
  amount: string | null;
  isSum?: boolean;
}

function Line({ label, amount, isSum = false }: LineProps) {
  const look = isSum ? styles.total : type.ui;
  // This width is the label's flex basis, so it decides when the row wraps. It is worked out with
  // the same ROW_MAX_SCALE that caps both texts; change one and the others have to follow.
  const flexBasis = useWordWidth(label, type.ui.fontSize, ROW_MAX_SCALE);
  return (
    <View style={styles.line}>
      <View style={[styles.label, { flexBasis }]}>
        <LongText lines={3} maxScale={ROW_MAX_SCALE} style={look}>
          {textOf(label)}
        </LongText>
      </View>
      {amount ? (
        <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={[look, styles.amount]}>
          {verbatim(amount)}
        </Text>
      ) : null}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    items: { gap: space(1.5) },
    sum: {
      paddingTop: space(1.5),
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    total: { ...type.ui, fontWeight: weight.semibold },
    // Where both don't fit, the amount goes below.
    line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(3) },
    label: { flexGrow: 1, flexShrink: 1, minWidth: 0 },
    amount: { marginStart: 'auto', fontVariant: ['tabular-nums'] },
  }),
);
