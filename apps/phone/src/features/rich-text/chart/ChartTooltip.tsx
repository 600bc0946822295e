/*
 * Shows the values at the finger in a small box over the plot. It is placed by reckoning alone,
 * without measuring itself: the side follows from the half the finger is in, the height is
 * estimated from the number of rows. It keeps no state and moves with the coordinates it is given.
 * Screen readers skip it, as the plot speaks the same content itself.
 */
import type { Tooltip } from '@ruvo/visuals/charts/chart-texts';
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, depth, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { lt } from '#/i18n/chart-texts';
import { layoutIsRtl } from '#/platform/locale';
import type { ChartKit } from './useChartKit';

interface ChartTooltipProps {
  tooltip: Tooltip;
  kit: ChartKit;
  /** Where the finger is, in a plot of this size. */
  x: number;
  y: number;
  width: number;
  height: number;
}

/**
 * A line of 16 and the gap of 2 from the styles below; change them together.
 */
const ROW_HEIGHT = 18;
/** Room for the title and the edges. */
const FRAME_HEIGHT = 40;

/** Stands beside the finger, on the side with more room. */
export function ChartTooltip({ tooltip, kit, x, y, width, height }: ChartTooltipProps) {
  const { title, rows, total } = tooltip;
  // The box is held by the edge next to the finger, so its own width needn't be known. In a plot
  // 300 wide, x = 200 gives right = 110, which ends the box 10 before the finger; x = 100 gives
  // left = 110.
  const beside = x > width / 2 ? { right: Math.max(4, width - x + 10) } : { left: Math.max(4, x + 10) };
  // Three rows and a total make 40 + 18 * 4 = 112. In a plot 220 high the top is then 108 at most:
  // y = 90 gives 18, y = 200 gives 108. The minimum of 4 is applied last, so a box taller than the
  // plot runs over the bottom and keeps its title in view.
  const tall = FRAME_HEIGHT + ROW_HEIGHT * (rows.length + (total === undefined ? 0 : 1));
  return (
    <View
      aria-hidden
      style={[styles.box, beside, { top: Math.max(4, Math.min(y - 72, height - Math.max(70, tall))) }]}
    >
      <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.title}>
        {verbatim(title)}
      </Text>
      {rows.map(({ series, color, name, text }) => (
        <View key={`${series} ${name}`} style={styles.row}>
          <View style={[styles.dot, { backgroundColor: kit.color(color, series) }]} />
          <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.name}>
            {verbatim(name)}
          </Text>
          <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.value}>
            {verbatim(text)}
          </Text>
        </View>
      ))}
      {total === undefined ? null : (
        <View style={[styles.row, styles.total]}>
          <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.name}>
            {verbatim(lt('chartTotal'))}
          </Text>
          <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.value}>
            {verbatim(total)}
          </Text>
        </View>
      )}
    </View>
  );
}

/**
 * The box takes no touches, so a drag goes on in the drawing beneath it.
 */
const styles = themed(() =>
  StyleSheet.create({
    box: {
      position: 'absolute',
      minWidth: 110,
      maxWidth: 240,
      gap: 2,
      paddingVertical: space(2),
      paddingHorizontal: space(3),
      borderRadius: radius.sm,
      backgroundColor: colors.float,
      ...depth.e2,
      pointerEvents: 'none',
      // The plot around it runs left to right in every language.
      direction: layoutIsRtl() ? 'rtl' : 'ltr',
    },
    title: { ...type.small, fontWeight: weight.semibold, color: colors.text },
    row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    dot: { width: 8, height: 8, borderRadius: 4 },
    name: { flexGrow: 1, flexShrink: 1, fontSize: size.caption, lineHeight: 16, color: colors.textDim },
    value: { fontSize: size.caption, lineHeight: 16, color: colors.text, fontVariant: ['tabular-nums'] },
    total: { marginTop: 2, paddingTop: 4, borderTopWidth: borderW, borderTopColor: colors.border },
  }),
);
