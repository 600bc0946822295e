/*
 * Marks the current time with a dot and a line in today's column, and draws nothing when today is
 * not among the days shown.
 */
import { isSameDay, minutesOfDay } from '@ruvo/client/time/days';
import { StyleSheet, View } from 'react-native';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { OWN_COLORS } from '#/design/styles';
import { colors } from '#/design/theme';
import { themed } from '#/design/themed';
import { type Grid, xOf, yOf } from './grid-drags';

const MINUTE_MS = 60_000;
const DOT = 8;

/** Where the day stands. */
export function NowLine({ grid }: { grid: Grid }) {
  // Rounded down to the full minute: 09:41:37 counts as 09:41:00, so the line keeps its place
  // until the minute is over.
  const now = useEachSecond(true, (time) => Math.floor(time / MINUTE_MS)) * MINUTE_MS;
  const index = grid.days.findIndex((day) => isSameDay(day, now));
  if (index < 0) return null;
  // Half a dot is taken off at the top and the start, which centres the dot on the column's edge.
  // The width gets that half back, so the line still ends with the column.
  return (
    <View
      style={[
        styles.now,
        {
          top: yOf(minutesOfDay(now), grid.scale) - DOT / 2,
          start: xOf(index, grid) - DOT / 2,
          width: grid.colW + DOT / 2,
        },
      ]}
    >
      <View style={styles.dot} />
      <View style={styles.line} />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    now: {
      position: 'absolute',
      flexDirection: 'row',
      alignItems: 'center',
      pointerEvents: 'none',
      zIndex: 3,
      ...OWN_COLORS,
    },
    dot: { width: DOT, height: DOT, borderRadius: DOT / 2, backgroundColor: colors.danger },
    line: { flex: 1, height: 1.5, backgroundColor: colors.danger },
  }),
);
