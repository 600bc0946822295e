/*
 * Lists the labels of a graph's items beside a bar in their colour. Items of the kind "ineq" and
 * those without a label are passed over.
 */
import type { GraphSpec } from '@ruvo/protocol/learning/graph-spec';
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, size, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { plotColor } from '#/features/rich-text/plots/palette';

const MOST_NAMED = 4;

/** Names the first curves, beneath the plot: no place in it is sure to be free. */
export function GraphLegend({ items }: { items: GraphSpec['items'] }) {
  // Choosing and colouring happen in one step, because the colour goes by the place in the whole
  // list. If items 0 and 1 have no label, item 2 still gets the colour of slot 2; filtering first
  // would shift it to 0. The cut comes last, so items passed over use up none of the places.
  const named = items
    .flatMap((item, index) =>
      item.kind !== 'ineq' && item.label ? [{ label: item.label, color: plotColor(index, item.color) }] : [],
    )
    .slice(0, MOST_NAMED);
  if (named.length === 0) return null;
  return (
    <View style={styles.legend}>
      {named.map(({ label, color }, index) => (
        <View key={index} style={styles.entry}>
          <View style={[styles.bar, { backgroundColor: color }]} />
          <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.label}>
            {verbatim(label)}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    legend: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      columnGap: space(4),
      paddingVertical: space(2),
      paddingHorizontal: space(3),
    },
    entry: { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' },
    bar: { width: 10, height: 3, borderRadius: 1.5 },
    label: { flexShrink: 1, fontSize: size.caption, lineHeight: 16, color: colors.textDim },
  }),
);
