/*
 * Draws the backdrop of the calendar grid: a shaded band for the work hours, a line with its label
 * for the hours, and a line between neighbouring days. The bands come first so that the lines are
 * painted over them. Positions come from the shared grid, so that the backdrop lines up with the
 * blocks drawn on it. The whole layer is hidden from screen readers and lets touches through.
 */
import { atMinutes, hmToMin } from '@ruvo/client/time/days';
import { fmtHour } from '@ruvo/client/time/time-formats';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors } from '#/design/theme';
import { themed } from '#/design/themed';
import { type Grid, gutterOf, xOf, yOf } from './grid-drags';

interface HourLinesProps {
  grid: Grid;
  workStart: string;
  workEnd: string;
  /**
   * Weekdays as Date.getDay counts them, from 0 for Sunday to 6 for Saturday.
   */
  workDays: readonly number[];
}

/** Between an hour and its line. */
const GAP = 2;
const HOURS = Array.from({ length: 24 }, (_, hour) => hour);
/** Any day on which no clock changes. */
const NEW_YEAR = new Date(2000, 0, 1).getTime();

/** The grid behind everything else: hours, days, and when there is work. */
export const HourLines = memo(function HourLines({ grid, ...work }: HourLinesProps) {
  const { days, colW, scale } = grid;
  const from = hmToMin(work.workStart, 9 * 60);
  // An end that comes before the start, such as 06:00 after 22:00, makes a length of -960 minutes;
  // the height below is then held at 0.
  const to = hmToMin(work.workEnd, 17 * 60);
  // The first day needs no line before it. After slice(1) the index is one too small, so 1 is
  // added: three days get lines at columns 1 and 2.
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.layer}>
      {days.map((day, index) =>
        work.workDays.includes(new Date(day).getDay()) ? (
          <View
            key={day}
            style={[
              styles.work,
              {
                top: yOf(from, scale),
                height: Math.max(0, yOf(to - from, scale)),
                start: xOf(index, grid),
                width: colW,
              },
            ]}
          />
        ) : null,
      )}
      <Hours scale={scale} />
      {days.slice(1).map((day, index) => (
        <View key={day} style={[styles.day, { start: xOf(index + 1, grid) }]} />
      ))}
    </View>
  );
});

/** They stay as they are while the days change. */
const Hours = memo(({ scale }: Pick<Grid, 'scale'>) => {
  // A row begins where the gutter ends, and its label steps back by the whole gutter. With a
  // gutter of 48, the label is 46 wide and stops 2 short of the line.
  const gutter = gutterOf(scale);
  // Midnight has a line but no label, since half of the text would stand above the grid.
  return HOURS.map((hour) => (
    <View key={hour} style={[styles.hour, { top: yOf(hour * 60, scale), start: gutter }]}>
      {hour > 0 ? (
        <View style={[styles.label, { start: -gutter, width: gutter - GAP }]}>
          <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.time}>
            {verbatim(fmtHour(atMinutes(NEW_YEAR, hour * 60)))}
          </Text>
        </View>
      ) : null}
    </View>
  ));
});

const styles = themed(() =>
  StyleSheet.create({
    layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
    work: { position: 'absolute', backgroundColor: colors.surface },
    hour: {
      position: 'absolute',
      end: 0,
      borderTopWidth: borderW,
      borderColor: colors.hairline,
    },
    // Its middle lies on the line, however large it is.
    label: { position: 'absolute', height: 0, justifyContent: 'center', alignItems: 'flex-end' },
    time: {
      flexShrink: 0,
      fontSize: 11,
      lineHeight: 16,
      color: colors.textFaint,
      fontVariant: ['tabular-nums'],
    },
    day: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      borderStartWidth: borderW,
      borderColor: colors.hairline,
    },
  }),
);
