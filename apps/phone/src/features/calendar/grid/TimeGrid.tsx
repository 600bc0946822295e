/*
 * Puts the calendar's time grid together. From the days, the measured width and the font scale it
 * derives one grid object, by which the children place themselves, and it lays out the events into
 * lanes, columns and conflicts. Day heads and the all-day lane stand above the scroll view and
 * stay in place while the hours scroll. It keeps no events itself: opening, creating and moving go
 * out through the callbacks, and changes come back as new props.
 */
import { DAY_MIN, dayKey } from '@ruvo/client/time/days';
import { layOutEvents } from '@ruvo/client/time/lay-out-events';
import type { AutomationOccurrence } from '@ruvo/protocol/time/automations';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { memo, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useComing } from '#/design/buttons/second-press';
import { ScrollView } from '#/design/surfaces/scrolling';
import { useFontScale } from '#/design/text/font-scale';
import type { SuggestedTime } from '#/features/calendar/suggested-times';
import { useContentWidth } from '#/features/calendar/useContentWidth';
import type { Folding } from '#/features/calendar/useFolding';
import { events as calendarEvents } from '#/features/time/events';
import { AllDayLane } from './AllDayLane';
import { BLOCK_MAX_SCALE } from './block-look';
import { DayHeads } from './DayHeads';
import { EmptyDay } from './EmptyDay';
import { EventBlock } from './EventBlock';
import { placeOf } from './event-place';
import { GRID_TOP, gridOf, yOf } from './grid-drags';
import { HourLines } from './HourLines';
import { NewEventLayer } from './NewEventLayer';
import { NowLine } from './NowLine';
import { PlannedRun } from './PlannedRun';
import { SuggestedBlock } from './SuggestedBlock';
import { useHeldScroll } from './touches';
import { useHours } from './useHours';

interface TimeGridProps {
  /** The midnights with which its columns begin. */
  days: readonly number[];
  events: readonly CalendarEvent[];
  /** Planned runs of automations. */
  occurrences: readonly AutomationOccurrence[];
  /**
   * Suggested times, drawn as dashed blocks and opened through onOpenGhost.
   */
  ghosts: readonly SuggestedTime[];
  workStart: string;
  workEnd: string;
  workDays: readonly number[];
  /** The day is known to be empty: it shows what to do about that. */
  invites?: boolean;
  onOpen: (event: CalendarEvent) => void;
  onOpenOccurrence: (run: AutomationOccurrence) => void;
  onOpenGhost: (block: SuggestedTime) => void;
  onCreate: (start: number, end: number) => void;
  onMove: (event: CalendarEvent, start: number, end: number) => void;
  /**
   * Reaches the day heads, which are left out when a single day is shown.
   */
  onSelectDay?: (day: number) => void;
  folding?: Folding;
}

/** Days side by side, hour by hour. */
export const TimeGrid = memo(function TimeGrid(props: TimeGridProps) {
  const { days, events, occurrences, ghosts, workStart, workEnd, workDays, invites = false, folding } = props;
  useComing();
  const { width, onLayout } = useContentWidth();
  const scale = useFontScale(BLOCK_MAX_SCALE);
  // The memoized children compare this object by identity, so a new one on each render would draw
  // them all again. For the same reason the caller should pass the same days array while the days
  // stay the same.
  const grid = useMemo(() => gridOf(days, width, scale), [days, width, scale]);
  // Keys and screen readers go from one to the next.
  const inOrder = useMemo(
    () => [...events].sort((a, b) => Date.parse(a.start) - Date.parse(b.start)),
    [events],
  );
  // The lanes go to AllDayLane. The map holds, by day key, the pieces of events on that day and
  // the columns they share, and conflicts holds event ids.
  const { lanes, days: byDay, conflicts } = useMemo(() => layOutEvents(inOrder, days), [inOrder, days]);
  const { bottom } = useSafeAreaInsets();

  // EmptyDay gets inSight through a function, so it reads the range in sight at the moment it asks
  // and not the one from the last render.
  const { inSight, scrolledAt, props: hours } = useHours(grid, workStart, folding);
  // Without folding there is no part and the room is 0, so nothing shifts. With a room of 200, a
  // part of 0.5 moves the hours down by 100; the same room is added to the bottom padding to make
  // up for the shift.
  const { part, room = 0 } = folding ?? {};
  // The hours stay where they are while the days are drawn higher.
  const still = useAnimatedStyle(() => ({ transform: [{ translateY: part ? part.value * room : 0 }] }));
  const layer = useRef<View>(null);
  useHeldScroll(layer);

  // The order of the children matters. HourLines lies at the back, and NewEventLayer comes before
  // the runs, suggestions and events, so that a touch on one of those meets the block and not the
  // empty grid. EmptyDay has the day as its key and so starts afresh when the day changes.
  return (
    <View testID="time-grid" style={styles.fill} onLayout={onLayout}>
      {days.length > 1 ? <DayHeads grid={grid} onSelectDay={props.onSelectDay} /> : null}
      <AllDayLane lanes={lanes} grid={grid} onOpen={props.onOpen} />
      <ScrollView
        {...hours}
        // By keyboard, an empty day is scrolled too.
        tabIndex={0}
        style={[styles.fill, { scrollPaddingBottom: room } as object]}
        contentContainerStyle={{ paddingTop: GRID_TOP, paddingBottom: GRID_TOP + bottom + room }}
      >
        <Animated.View ref={layer} style={[{ height: yOf(DAY_MIN, scale) }, still]}>
          <HourLines grid={grid} workStart={workStart} workEnd={workEnd} workDays={workDays} />
          <NewEventLayer grid={grid} onCreate={props.onCreate} />
          {invites && days[0] ? (
            <EmptyDay
              key={days[0]}
              day={days[0]}
              workStart={workStart}
              runs={occurrences}
              scale={scale}
              inSight={() => inSight.current}
            />
          ) : null}
          {occurrences.map((run) => (
            <PlannedRun
              key={`${run.automationId} ${run.at}`}
              run={run}
              grid={grid}
              onOpen={props.onOpenOccurrence}
            />
          ))}
          {ghosts.map((block) => (
            <SuggestedBlock key={block.id} block={block} grid={grid} onOpen={props.onOpenGhost} />
          ))}
          {days.flatMap((day, dayIndex) => {
            // A day without an entry in the map falls back to no segments and draws no events.
            const { segments = [], columns } = byDay.get(dayKey(day)) ?? {};
            return segments.map((segment) => {
              const { event, id } = segment.item;
              const column = columns?.get(id);
              // An event over several days has a piece in each, so the day index keeps the keys
              // apart. A piece can be dragged only if it is the whole event: one from 23:00 to
              // 01:00 ends after its first day and starts before its second, so neither piece
              // moves. Of two events side by side, the second begins half a column further on.
              return column ? (
                <EventBlock
                  // A finger keeps hold of an event that is being saved.
                  key={`${calendarEvents.firstId(id)} ${dayIndex}`}
                  e={event}
                  conflict={conflicts.has(id)}
                  {...placeOf(segment, column, dayIndex, grid)}
                  grid={grid}
                  dayIndex={dayIndex}
                  scrolledAt={scrolledAt}
                  draggable={event.editable && !segment.startsBefore && !segment.endsAfter}
                  onOpen={props.onOpen}
                  onMove={props.onMove}
                />
              ) : null;
            });
          })}
          <NowLine grid={grid} />
        </Animated.View>
      </ScrollView>
    </View>
  );
});

const styles = StyleSheet.create({ fill: { flex: 1 } });
