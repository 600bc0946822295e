/*
 * Two headings for a payment: a roomy one with a tile, the merchant and the amount for a proposal,
 * and a compact one with a mark and a pill for what came of it. Both wrap where their parts don't
 * fit side by side. The compact one settles on a single status first and takes the mark, the tone
 * and the words of the pill from it, so that the three agree.
 */
import { statusTone } from '@ruvo/client/payments/payment-view';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { paymentStatusText } from '@ruvo/protocol/payments/payment-words';
import { StyleSheet, View } from 'react-native';
import { CheckMark } from '#/design/icons/CheckMark';
import { Glyph } from '#/design/icons/Glyph';
import { Icon, type IconName } from '#/design/icons/Icon';
import { IconTile } from '#/design/icons/IconTile';
import { Pill } from '#/design/status/Pill';
import { breakable } from '#/design/text/breakable';
import { CHROME_MAX_SCALE, ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { LongText } from '#/features/approvals/LongText';
import { sayOfPayment } from '#/features/payments/local-words';
import { shownMoney } from '#/i18n/money';

/** Who wants how much. */
export function ProposedHead({ p: { merchant, amountMinor, currency } }: { p: Payment }) {
  // A merchant without a domain gets the word 'Payment' under its name, so the head keeps its
  // second line. The amount has a cap of its own on how far the system's font size may enlarge it.
  return (
    <View style={styles.proposed}>
      <IconTile icon="card-outline" />
      <View style={styles.beside}>
        <View style={styles.merchant}>
          <LongText role="heading" aria-level={3} lines={3} maxScale={ROW_MAX_SCALE} style={type.heading}>
            {merchant.name}
          </LongText>
          <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.small}>
            {merchant.domain ? verbatim(breakable(merchant.domain)) : 'Payment'}
          </Text>
        </View>
        <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.amount}>
          {verbatim(shownMoney(amountMinor, currency))}
        </Text>
      </View>
    </View>
  );
}

/** The same in a line, and what became of it. */
export function SettledHead({ p }: { p: Payment }) {
  // The payment is also needed as a whole further down: the pill's words come from a copy of it
  // that carries the corrected status. For a payment still marked 'proposed', mark and pill both
  // speak of 'expired'.
  const { merchant, amountMinor, currency } = p;
  // The server hears of time that has run out later than the clock on the wall.
  const status = p.status === 'proposed' ? 'expired' : p.status;
  // The empty object keeps a status that statusTone doesn't know from throwing here. Such a
  // payment gets the dim tone and no mark, and its pill falls back to the bare status if there are
  // no words for it either.
  const { tone = 'dim', icon } = statusTone(status) ?? {};
  return (
    <View style={styles.settled}>
      <View style={styles.paid}>
        <StatusMark tone={tone} icon={icon as IconName} />
        <Text
          role="heading"
          aria-level={3}
          maxFontSizeMultiplier={ROW_MAX_SCALE}
          style={[styles.line, { flexShrink: 1 }]}
        >
          {verbatim(merchant.name)}
        </Text>
        <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={styles.line}>
          {verbatim('·')}
        </Text>
        <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={[styles.line, styles.figures]}>
          {verbatim(shownMoney(amountMinor, currency))}
        </Text>
      </View>
      <Pill
        lines={3}
        tone={tone}
        label={paymentStatusText({ ...p, status }, sayOfPayment, shownMoney) ?? status}
      />
    </View>
  );
}

/**
 * The order of the tests matters. The tones 'ok' and 'bad' have fixed marks and ignore the icon,
 * even when there is none; only what is left after 'busy' draws the icon it was given.
 */
function StatusMark({ tone, icon }: { tone: string; icon?: IconName }) {
  if (tone === 'ok') return <CheckMark size={16} />;
  if (tone === 'bad') return <Glyph name="x" size={14} stroke={2} color={colors.danger} />;
  // The pill turns.
  if (tone === 'busy' || !icon) return null;
  // Just 'warn' and the quieter tones get this far, and only with an icon.
  return <Icon name={icon} size={16} color={tone === 'warn' ? colors.warnText : colors.textDim} />;
}

/**
 * In the compact head the merchant's name may shrink and the amount may not, so a long name gives
 * way before the figures do.
 */
const styles = themed(() =>
  StyleSheet.create({
    proposed: { flexDirection: 'row', gap: space(3) },
    // A long name or address leaves the amount a line of its own.
    beside: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: space(3), rowGap: space(1) },
    merchant: { flexGrow: 1, flexShrink: 1, maxWidth: '100%' },
    amount: { ...type.title3, fontVariant: ['tabular-nums'] },
    settled: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      alignContent: 'center',
      gap: space(2),
      minHeight: height.lg,
    },
    paid: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(1.5),
      flexGrow: 1,
      flexShrink: 1,
      // Beside the whole of it there may be no room for what became of it.
      flexBasis: 'auto',
      maxWidth: '100%',
    },
    line: { ...type.ui, fontWeight: weight.medium },
    figures: { flexShrink: 0, fontVariant: ['tabular-nums'] },
  }),
);
