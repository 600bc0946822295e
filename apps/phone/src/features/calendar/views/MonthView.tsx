/*
 * Draws a month as a grid of seven columns, in which dots tell how many events touch each day and
 * a press hands that day to the caller. `perDay` sorts the events into days, and each cell looks
 * up its list by day key. The width of a column comes from `useContentWidth`, which estimates
 * before layout and corrects itself through `onLayout`. The heads are made from the first seven
 * days, so the first day given decides with which weekday the columns start.
 */
import { dayKey } from '@ruvo/client/time/days';
import { fmtLongDay, fmtWeekday } from '@ruvo/client/time/time-formats';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Dot } from '#/design/status/Dot';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { DayNumber } from '#/features/calendar/DayNumber';
import { useToday } from '#/features/calendar/shown-day';
import { useContentWidth } from '#/features/calendar/useContentWidth';
import { trn } from '#/i18n/lookup';
import { perDay } from './per-day';

interface MonthViewProps {
  /** Six whole weeks. */
  days: readonly number[];
  /** The one that is shown, 0 to 11. */
  month: number;
  /**
   * In any order, as `perDay` sorts them by itself.
   */
  events: readonly CalendarEvent[];
  /** The server has said which events there are. */
  isKnown: boolean;
  onPickDay: (day: number) => void;
}

const WEEK = 7;
/**
 * The heads and the "+n" grow with the reader's font size up to this factor alone, because neither
 * the columns nor the row of dots, 14 high, grow with it.
 */
const MAX_SCALE = 1.2;
const DOTS = 3;

/** One letter for each day, or the two that some languages have where one would stand for several days. */
function headsOf(week: readonly number[]): string[] {
  const letters = week.map((day) => fmtWeekday(day, undefined, 'narrow'));
  const names = week.map((day) => fmtWeekday(day));
  // Letters such as M, T, W, T, F, S, S make a set of five, fewer than seven, so they are
  // ambiguous. The names replace them only if none is longer than two characters; one longer name
  // keeps the letters for the whole row.
  return new Set(letters).size < week.length && names.every(({ length }) => length <= 2) ? names : letters;
}

/** How busy the days of a month are. */
export const MonthView = memo(function MonthView({
  days,
  month,
  events,
  isKnown,
  onPickDay,
}: MonthViewProps) {
  // Grouped again only for another array of days or events, so a caller that builds either anew on
  // each render loses the benefit.
  const byDay = useMemo(() => perDay(days, events), [days, events]);
  const today = useToday();
  const { width: contentWidth, onLayout } = useContentWidth();
  // Rounded down so that seven columns fit: a content width of 390 gives 55 each and 385 in all.
  // The grid below is made exactly that wide, which puts the eighth day at the start of the next
  // row.
  const width = Math.floor(contentWidth / WEEK);
  const week = headsOf(days.slice(0, WEEK));
  return (
    <ScrollView onLayout={onLayout} contentContainerStyle={styles.month}>
      <View aria-hidden style={styles.week}>
        {week.map((name, at) => (
          <Text key={at} maxFontSizeMultiplier={MAX_SCALE} style={[styles.weekday, { width }]}>
            {verbatim(name)}
          </Text>
        ))}
      </View>
      <View style={[styles.days, { width: WEEK * width }]}>
        {days.map((day) => (
          <Day
            key={day}
            day={day}
            // None is said of a day of which nothing is known.
            count={byDay.get(dayKey(day))?.length || (isKnown ? 0 : undefined)}
            width={width}
            isToday={day === today}
            isElsewhere={new Date(day).getMonth() !== month}
            onPick={onPickDay}
          />
        ))}
      </View>
    </ScrollView>
  );
});

interface DayProps {
  day: number;
  /** Of its events, as far as they are known. */
  count?: number;
  width: number;
  isToday: boolean;
  /** In another month. */
  isElsewhere: boolean;
  onPick: (day: number) => void;
}

/**
 * Without a count the label gives the date alone, while a count of 0 is spoken as such. The cell
 * is a little higher than wide, but at least 56: a width of 55 gives 60.5, and one of 40 gives 56
 * instead of 44. A cell is spared a new drawing only while `onPick` stays the same function, too.
 */
const Day = memo(({ day, count, width, isToday, isElsewhere, onPick }: DayProps) => (
  <Press
    accessibilityLabel={verbatim(
      count === undefined
        ? fmtLongDay(day)
        : trn(count, 'one:{day}, {n} event|other:{day}, {n} events', { day: fmtLongDay(day) }),
    )}
    value={isToday ? 'Today' : undefined}
    onPress={() => onPick(day)}
    style={[styles.day, { width, height: Math.max(56, 1.1 * width) }]}
  >
    <DayNumber day={day} isToday={isToday} isFaint={isElsewhere} />
    <Dots count={count ?? 0} />
  </Press>
));

/**
 * Five events give three dots and "+2"; three give the dots alone. A row without dots keeps its
 * height.
 */
const Dots = ({ count }: { count: number }) => (
  <View style={styles.dots}>
    {Array.from({ length: Math.min(DOTS, count) }, (_, index) => (
      <Dot key={index} tone="accent" size={5} />
    ))}
    {count > DOTS ? (
      <Text maxFontSizeMultiplier={MAX_SCALE} style={styles.more}>
        {verbatim(`+${(count - DOTS).toLocaleString()}`)}
      </Text>
    ) : null}
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    month: { alignItems: 'center', paddingBottom: space(16) },
    week: { flexDirection: 'row', paddingVertical: space(1) },
    weekday: { fontSize: size.caption, lineHeight: 16, textAlign: 'center', color: colors.textDim },
    days: { flexDirection: 'row', flexWrap: 'wrap' },
    day: { alignItems: 'center', paddingTop: 6, gap: 4, borderRadius: radius.md },
    dots: { flexDirection: 'row', alignItems: 'center', gap: 3, height: 14 },
    more: { fontSize: 10, lineHeight: 14, color: colors.textDim },
  }),
);
