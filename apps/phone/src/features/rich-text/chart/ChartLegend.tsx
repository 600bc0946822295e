/*
 * Names the colours of a chart in a row that wraps, with a percentage behind each name that has a
 * share. The entries come from the spec and the kit's words, the colours from the same kit that
 * the drawing uses. An entry with a share also takes the kit's shade, so its mark looks like the
 * slice it belongs to.
 */
import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { chartLegend } from '@ruvo/visuals/charts/chart-texts';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { deviceLocale } from '#/i18n/chart-texts';
import { numberLocale } from '#/i18n/number-text';
import type { ChartKit } from './useChartKit';

/** Small shares keep a digit after the point. */
function percent(share: number): string {
  // In English 0.042 becomes "4.2%" and 0.256 becomes "26%".
  const maximumFractionDigits = share < 0.1 ? 1 : 0;
  try {
    // Engines without formats don't refuse "toLocaleString", but write "0.25".
    const locale = numberLocale(deviceLocale());
    return new Intl.NumberFormat(locale, { style: 'percent', maximumFractionDigits }).format(share);
  } catch {
    // Reached when the engine has no Intl or refuses the locale. Small shares lose their digit
    // here: 0.042 becomes "4%".
    return `${Math.round(share * 100)}%`;
  }
}

export function ChartLegend({ spec, kit }: { spec: ChartSpec; kit: ChartKit }) {
  const entries = useMemo(() => chartLegend(spec, kit.words), [spec, kit]);
  const isLine = spec.type === 'line' || spec.type === 'area';
  // Must stay below the hook, which has to run at every render. Returning null also spares the
  // padding of an empty row.
  if (entries.length === 0) return null;
  return (
    <View style={styles.legend}>
      {entries.map(({ index, label, color, share }) => (
        <View key={index} style={styles.entry}>
          <View
            style={[
              isLine ? styles.line : styles.square,
              { backgroundColor: kit.color(color), opacity: share === undefined ? 1 : kit.shade(color) },
            ]}
          />
          <Text numberOfLines={1} style={styles.label}>
            {verbatim(label)}
          </Text>
          {share === undefined ? null : <Text style={styles.share}>{verbatim(percent(share))}</Text>}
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
      rowGap: space(1),
      paddingHorizontal: space(3),
      paddingVertical: space(2),
    },
    entry: { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' },
    line: { width: 14, height: 3, borderRadius: 1.5 },
    square: { width: 10, height: 10, borderRadius: 3 },
    label: { ...type.small, flexShrink: 1 },
    share: { ...type.small, color: colors.textFaint },
  }),
);
