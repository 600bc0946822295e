/*
 * Shows counts as cards in a row that wraps: Stats is the row, and Stat is one card with a number,
 * an optional total and a label. Number and total are drawn in different sizes but spoken as one
 * phrase with the label.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card } from '#/design/surfaces/Card';
import { CHROME_MAX_SCALE, TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { useWordWidth } from '#/design/text/useWordWidth';
import { verbatim } from '#/design/text/verbatim';
import { colors, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { inOwnDigits } from '#/i18n/digits';

interface StatProps {
  value: number;
  /** How many there could be. */
  of?: number;
  label: string;
  color?: string;
}

export const Stats = ({ children }: PropsWithChildren) => <View style={styles.stats}>{children}</View>;

/** A number that stands for itself. */
export function Stat({ value, of, label, color = colors.text }: StatProps) {
  // Compared with undefined, not tested for truth, so a total of zero still shows: 0 of 0 reads "0
  // / 0".
  const most = of === undefined ? '' : inOwnDigits(` / ${of}`);
  // Leaves room for the label at the largest scale it may reach, plus the card's padding on both
  // sides. The padding here and in styles.stat must change together.
  const minWidth = useWordWidth(label, type.small.fontSize, CHROME_MAX_SCALE) + 2 * space(3);
  return (
    <Card style={[styles.stat, { minWidth }]}>
      <View {...spokenAs(speak(verbatim(`${value}${most}`), label))}>
        <Text maxFontSizeMultiplier={TITLE_MAX_SCALE} numberOfLines={1} style={[styles.value, { color }]}>
          {verbatim(value)}
          <Text maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.of}>
            {verbatim(most)}
          </Text>
        </Text>
        <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={type.small}>
          {label}
        </Text>
      </View>
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    stats: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
    stat: { flex: 1, padding: space(3) },
    value: { ...type.title2, fontVariant: ['tabular-nums'] },
    of: { fontSize: size.ui, color: colors.textDim },
  }),
);
