/*
 * Draws the row of weekdays and day numbers above the columns of the grid. The widest weekday is
 * measured once for the whole row, and that decides for all columns alike whether names are
 * shortened and whether the number stands beside or below them. `Head` makes each column a button
 * or a heading, and `DayWords` fills it.
 */
import { fmtDayNum, fmtWeekday } from '@ruvo/client/time/time-formats';
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { textWidth } from '#/design/text/text-width';
import { textOf, verbatim, type Words } from '#/design/text/verbatim';
import { borderW, colors, radius, size } from '#/design/theme';
import { themed } from '#/design/themed';
import { DayNumber } from '#/features/calendar/DayNumber';
import { useToday } from '#/features/calendar/shown-day';
import { type Grid, gutterOf } from './grid-drags';

interface DayHeadsProps {
  grid: Grid;
  /**
   * Without it, the heads can't be pressed and are announced as headings instead.
   */
  onSelectDay?: (day: number) => void;
}

/** Columns that are narrower than this have the number below the weekday. */
const ONE_LINE = 72;
/** As wide is the number beside a weekday. */
const NUMBER = 32;

export function DayHeads({ grid: { days, colW, scale }, onSelectDay }: DayHeadsProps) {
  const today = useToday();
  // Some languages hardly shorten them.
  const widest = Math.max(...days.map((day) => textWidth(fmtWeekday(day), size.caption)));
  // The weekday's text grows no further than `TITLE_MAX_SCALE`, so its measured width is capped in
  // the same way. Change one with the other.
  const needed = widest * Math.min(scale, TITLE_MAX_SCALE);
  // Take a widest name of 30 at scale 1. A column of 25 is tight and gets the narrow form, with
  // the usual weekday and number in the label. One of 50 shows the short form above the number, as
  // it is under 72. One of 80 has both on one line. A tight column never gets one line, since
  // `needed + NUMBER` exceeds its width.
  const isTight = needed > colW;
  return (
    <View style={[styles.heads, { paddingStart: gutterOf(scale) }]}>
      {days.map((day) => (
        <Head
          key={day}
          label={isTight ? verbatim(`${fmtWeekday(day)} ${fmtDayNum(day)}`) : undefined}
          value={day === today ? 'Today' : undefined}
          onPress={onSelectDay && (() => onSelectDay(day))}
          width={colW}
        >
          <DayWords
            day={day}
            weekday={fmtWeekday(day, undefined, isTight ? 'narrow' : 'short')}
            isToday={day === today}
            inLine={colW >= Math.max(ONE_LINE, needed + NUMBER)}
          />
        </Head>
      ))}
    </View>
  );
}

interface HeadProps extends PropsWithChildren {
  /** Says more than is seen. */
  label?: Words;
  value?: string;
  width: number;
  onPress?: () => void;
}

/**
 * A plain `View` takes its label as a string, hence `textOf`; `Press` takes the `Words` as they
 * are.
 */
const Head = ({ label, value, onPress, width, children }: HeadProps) =>
  onPress ? (
    <Press accessibilityLabel={label} value={value} onPress={onPress} style={[styles.head, { width }]}>
      {children}
    </Press>
  ) : (
    <View role="heading" aria-level={2} aria-label={label && textOf(label)} style={[styles.head, { width }]}>
      {children}
    </View>
  );

interface DayWordsProps {
  day: number;
  weekday: string;
  isToday: boolean;
  inLine: boolean;
}

const DayWords = ({ day, weekday, isToday, inLine }: DayWordsProps) => (
  <View style={[styles.words, inLine && styles.inLine]}>
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={TITLE_MAX_SCALE}
      style={[styles.weekday, isToday && styles.today]}
    >
      {verbatim(weekday)}
    </Text>
    <DayNumber isStrong day={day} isToday={isToday} />
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    heads: {
      flexDirection: 'row',
      borderBottomWidth: borderW,
      borderColor: colors.hairline,
    },
    head: {
      minHeight: MIN_HIT,
      paddingBottom: 2,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: radius.sm,
    },
    words: { alignItems: 'center', maxWidth: '100%' },
    inLine: { flexDirection: 'row', alignItems: 'center', gap: 4 },
    weekday: { fontSize: size.caption, lineHeight: 16, color: colors.textDim },
    today: { color: colors.accentStrong },
  }),
);
