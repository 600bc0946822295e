import { eventSpan } from '@ruvo/client/time/day-layout';
import { dayKey, startOfDay } from '@ruvo/client/time/days';
import { fmtLongDay, fmtTimeRange } from '@ruvo/client/time/time-formats';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { capitalized } from '@ruvo/protocol/values/capitalized';
import { router } from 'expo-router';
import { memo, useCallback, useEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Press } from '#/design/buttons/Press';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Empty } from '#/design/surfaces/Empty';
import { FlatList } from '#/design/surfaces/scrolling';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { setCalendar, useCalendar } from '#/features/calendar/calendar-state';
import { useToday } from '#/features/calendar/shown-day';
import { useStatus } from '#/features/time/calendar-status';
import { tr } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { perDay } from './per-day';

interface AgendaViewProps {
  days: readonly number[];
  events: readonly CalendarEvent[];
  /** The server has said which events there are. */
  isKnown: boolean;
  isLoading: boolean;
  onOpen: (event: CalendarEvent) => void;
}

interface Entry {
  day: number;
  /** Without one, it is the day's own heading. */
  event?: CalendarEvent;
  isLast?: boolean;
}

/** Each day that has events, followed by them. */
function entriesOf(days: readonly number[], events: readonly CalendarEvent[]): Entry[] {
  const byDay = perDay(days, events);
  return days.flatMap((day) => {
    const ofDay = byDay.get(dayKey(day)) ?? [];
    const rows = ofDay.map((event) => ({ day, event, isLast: event === ofDay.at(-1) }));
    return rows.length > 0 ? [{ day }, ...rows] : [];
  });
}

/** What comes, day by day. */
export const AgendaView = memo(function AgendaView(props: AgendaViewProps) {
  const { days, events, isKnown, isLoading, onOpen } = props;
  const today = useToday();
  const entries = useMemo(() => entriesOf(days, events), [days, events]);
  return (
    <FlatList
      {...useSought(entries)}
      data={entries}
      keyExtractor={({ day, event }) => `${day} ${event?.id ?? ''}`}
      stickyHeaderIndices={entries.flatMap(({ event }, index) => (event ? [] : [index]))}
      contentContainerStyle={styles.list}
      renderItem={({ item: { day, event, isLast } }) =>
        event ? (
          <View style={!isLast && styles.line}>
            <EventRow event={event} onOpen={onOpen} />
          </View>
        ) : (
          <Text role="heading" aria-level={2} style={[styles.day, day === today && styles.today]}>
            {verbatim(day === today ? `${tr('Today')} · ${fmtLongDay(day)}` : capitalized(fmtLongDay(day)))}
          </Text>
        )
      }
      ListEmptyComponent={isKnown ? <NoEvents /> : isLoading ? <SkeletonRows n={4} /> : null}
    />
  );
});

/** Nobody knows that the days are free while a calendar is still being read, or while none shows. */
function NoEvents() {
  const isHidden = useStatus(
    ({ calendars }) => calendars.length > 0 && calendars.every(({ visible }) => !visible),
  );
  const isReading = useStatus(({ accounts }) => accounts.some(({ status }) => status === 'syncing'));
  if (isHidden)
    return (
      <Empty
        icon="eye-off-outline"
        title="Your calendars are hidden"
        action={
          <Button
            kind="secondary"
            size="md"
            title="Calendars"
            onPress={() => router.navigate('/calendar-settings')}
          />
        }
      />
    );
  if (isReading) return <Empty icon="calendar-outline" title="Checking your calendars" />;
  return <Empty icon="calendar-outline" title="Nothing scheduled" body="Your next 30 days are clear." />;
}

/** The height of a day's heading without its text. */
const HEADING = space(5);
/** The list has drawn the rows around a new place by then. */
const DRAWN_MS = 100;

/** Scrolls to the day of what is sought, or to the next one that has events. */
function useSought(entries: readonly Entry[]) {
  const sought = useCalendar((state) => state.sought);
  const list = useRef<FlatList<Entry>>(null);
  // A browser's list doesn't know where a heading is that sticks to the top, but it knows the row below it.
  const viewOffset = HEADING + type.tiny.lineHeight * useFontScale(Number.POSITIVE_INFINITY);
  const scrollTo = useCallback(
    (index: number) => list.current?.scrollToIndex({ index, viewOffset, animated: !REDUCED_MOTION }),
    [viewOffset],
  );
  useEffect(() => {
    if (!sought) return;
    setCalendar({ sought: null });
    const index = entries.findIndex(({ day, event }) => event && day >= startOfDay(sought.time));
    if (index >= 0) scrollTo(index);
  }, [sought, entries, scrollTo]);
  return {
    ref: list,
    /** The list knows the places of those rows alone that it has drawn. */
    onScrollToIndexFailed({ index, averageItemLength }: { index: number; averageItemLength: number }) {
      list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
      clock.after(DRAWN_MS, () => scrollTo(index));
    },
  };
}

/** The least that the texts of a row need beside its time. */
const TEXTS_WIDTH = 150;

function EventRow({ event, onOpen }: { event: CalendarEvent; onOpen: (event: CalendarEvent) => void }) {
  const { start, end } = eventSpan(event);
  const time = event.allDay ? tr('All day') : fmtTimeRange(start, end);
  const title = event.title || tr('(no title)');
  const textsWidth = TEXTS_WIDTH * useFontScale(Number.POSITIVE_INFINITY);
  return (
    <Press
      scale={0.99}
      accessibilityLabel={verbatim(`${title}, ${time}`)}
      value={event.location ? verbatim(event.location) : undefined}
      onPress={() => onOpen(event)}
      style={styles.row}
    >
      <View style={[styles.texts, { flexBasis: textsWidth }]}>
        <Text numberOfLines={2} style={type.body}>
          {verbatim(title)}
        </Text>
        {event.location ? (
          <Text numberOfLines={1} style={type.small}>
            {verbatim(event.location)}
          </Text>
        ) : null}
      </View>
      <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.time}>
        {verbatim(time)}
      </Text>
    </Press>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    list: { paddingHorizontal: space(4), paddingBottom: space(16) },
    day: { ...type.tiny, paddingTop: space(3), paddingBottom: space(2), backgroundColor: colors.bg },
    today: { color: colors.accentStrong },
    row: {
      flexDirection: 'row',
      // In large letters the time goes below.
      flexWrap: 'wrap',
      columnGap: space(3),
      minHeight: height.row,
      paddingVertical: (height.row - type.body.lineHeight) / 2,
      borderRadius: radius.sm,
    },
    texts: { flexGrow: 1, flexShrink: 1 },
    time: { ...type.small, lineHeight: type.body.lineHeight, fontVariant: ['tabular-nums'] },
    line: { borderBottomWidth: borderW, borderColor: colors.hairline },
  }),
);
