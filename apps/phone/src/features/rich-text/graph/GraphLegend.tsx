import type { DrawnItem } from '@ruvo/visuals/graphs/build-graph';
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { plotColor } from '#/features/rich-text/plots/palette';

const MOST_NAMED = 4;

/** Names the first curves in a corner of the plot. */
export function GraphLegend({ items }: { items: DrawnItem[] }) {
  const named = items
    .map(({ label, color }, index) => ({ label, color: plotColor(index, color) }))
    .filter(({ label }) => label)
    .slice(0, MOST_NAMED);
  if (named.length === 0) return null;
  return (
    <View style={styles.legend}>
      {named.map(({ label, color }, index) => (
        <View key={index} style={styles.entry}>
          <View style={[styles.bar, { backgroundColor: color }]} />
          <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.label}>
            {verbatim(label!)}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    legend: {
      position: 'absolute',
      top: space(2),
      end: space(2),
      maxWidth: '60%',
      gap: 2,
      paddingVertical: space(1),
      paddingHorizontal: space(2),
      borderRadius: radius.xs,
      backgroundColor: colors.surface,
      opacity: 0.92,
      pointerEvents: 'none',
    },
    entry: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    bar: { width: 10, height: 3, borderRadius: 1.5 },
    label: { flexShrink: 1, fontSize: size.caption, lineHeight: 16, color: colors.textDim },
  }),
);
