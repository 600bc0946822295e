import { atMinutes, hmToMin } from '@ruvo/client/time/days';
import { fmtHour } from '@ruvo/client/time/time-formats';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors } from '#/design/theme';
import { themed } from '#/design/themed';
import { BLOCK_MAX_SCALE } from './block-look';
import { GUTTER, HOUR_PX, yOf } from './grid-drags';

interface HourLinesProps {
  days: readonly number[];
  colW: number;
  workStart: string;
  workEnd: string;
  workDays: readonly number[];
}

const HOURS = Array.from({ length: 24 }, (_, hour) => hour);
/** Any day on which no clock changes. */
const NEW_YEAR = new Date(2000, 0, 1).getTime();

/** The grid behind everything else: hours, days, and when there is work. */
export const HourLines = memo(function HourLines({ days, colW, ...work }: HourLinesProps) {
  const from = hmToMin(work.workStart, 9 * 60);
  const to = hmToMin(work.workEnd, 17 * 60);
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.layer}>
      {days.map((day, index) =>
        work.workDays.includes(new Date(day).getDay()) ? (
          <View
            key={day}
            style={[
              styles.work,
              {
                top: yOf(from),
                height: Math.max(0, yOf(to - from)),
                start: GUTTER + index * colW,
                width: colW,
              },
            ]}
          />
        ) : null,
      )}
      <Hours />
      {days.slice(1).map((day, index) => (
        <View key={day} style={[styles.day, { start: GUTTER + (index + 1) * colW }]} />
      ))}
    </View>
  );
});

/** They stay as they are while the days change. */
const Hours = memo(() =>
  HOURS.map((hour) => (
    <View key={hour} style={[styles.hour, { top: hour * HOUR_PX }]}>
      {hour > 0 ? (
        <View style={styles.label}>
          <Text numberOfLines={1} maxFontSizeMultiplier={BLOCK_MAX_SCALE} style={styles.time}>
            {verbatim(fmtHour(atMinutes(NEW_YEAR, hour * 60)))}
          </Text>
        </View>
      ) : null}
    </View>
  )),
);

const styles = themed(() =>
  StyleSheet.create({
    layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
    work: { position: 'absolute', backgroundColor: colors.surface },
    hour: {
      position: 'absolute',
      start: GUTTER,
      end: 0,
      borderTopWidth: borderW,
      borderColor: colors.hairline,
    },
    label: {
      position: 'absolute',
      top: -8,
      start: -GUTTER,
      width: GUTTER - 6,
      alignItems: 'flex-end',
    },
    time: { fontSize: 11, lineHeight: 16, color: colors.textFaint, fontVariant: ['tabular-nums'] },
    day: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      borderStartWidth: borderW,
      borderColor: colors.hairline,
    },
  }),
);
