/*
 * Offers a payment's receipt as a small underlined link, and tells whether there is one that may
 * be opened. The two go together: hasReceipt does the checking, while the link hands the address
 * on as it stands, so ask hasReceipt before showing it.
 */
import type { Payment } from '@ruvo/protocol/payments/payment';
import { StyleSheet } from 'react-native';
import { Target } from '#/design/buttons/Target';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { openDoc } from '#/design/work-kit/open-doc';

/** Merchants send their receipts' addresses: only those of secure pages are opened. */
export const hasReceipt = ({ receiptUrl }: Payment) => Boolean(receiptUrl?.startsWith('https://'));

/**
 * The touch area is worked out from the link's height: one line of small text plus space(1), which
 * is the padding of space(0.5) above and below. Change the padding in the styles and this sum must
 * change too.
 */
export const ReceiptLink = ({ p }: { p: Payment }) => (
  <Target
    role="link"
    label={speak('Receipt', verbatim(p.merchant.name))}
    hitSlop={hitSlopFor(type.small.lineHeight + space(1))}
    onPress={() => openDoc(p.receiptUrl)}
    style={styles.link}
  >
    <Icon name="receipt-outline" size={14} color={colors.accentStrong} />
    <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.text}>
      Receipt
    </Text>
  </Target>
);

const styles = themed(() =>
  StyleSheet.create({
    link: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(1),
      paddingVertical: space(0.5),
      borderRadius: radius.xs,
    },
    text: {
      ...type.small,
      fontWeight: weight.medium,
      textDecorationLine: 'underline',
      color: colors.accentStrong,
    },
  }),
);
