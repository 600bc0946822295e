import { dayKey } from '@ruvo/client/time/days';
import { layOutEvents } from '@ruvo/client/time/lay-out-events';
import type { AutomationOccurrence } from '@ruvo/protocol/time/automations';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { memo, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ScrollView } from '#/design/surfaces/scrolling';
import type { SuggestedTime } from '#/features/calendar/suggested-times';
import { useContentWidth } from '#/features/calendar/useContentWidth';
import { events as calendarEvents } from '#/features/time/events';
import { clock } from '#/platform/clock';
import { AllDayLane } from './AllDayLane';
import { DayHeads } from './DayHeads';
import { EmptyDay } from './EmptyDay';
import { EventBlock } from './EventBlock';
import { type InSight, placeOf } from './event-place';
import { firstScroll, GRID_HEIGHT, GRID_TOP, GUTTER } from './grid-drags';
import { HourLines } from './HourLines';
import { NewEventLayer } from './NewEventLayer';
import { NowLine } from './NowLine';
import { PlannedRun } from './PlannedRun';
import { SuggestedBlock } from './SuggestedBlock';
import { useHeldScroll } from './touches';

interface TimeGridProps {
  /** The midnights with which its columns begin. */
  days: readonly number[];
  events: readonly CalendarEvent[];
  /** Planned runs of automations. */
  occurrences: readonly AutomationOccurrence[];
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
  onSelectDay?: (day: number) => void;
}

/** Days side by side, hour by hour. */
export const TimeGrid = memo(function TimeGrid(props: TimeGridProps) {
  const { days, events, occurrences, ghosts, workStart, workEnd, workDays, invites = false } = props;
  const { width, onLayout } = useContentWidth();
  const colW = (width - GUTTER) / days.length;
  const { lanes, days: byDay, conflicts } = useMemo(() => layOutEvents(events, days), [events, days]);
  const { bottom } = useSafeAreaInsets();

  const scroller = useRef<ScrollView>(null);
  const [offset] = useState(() => ({ x: 0, y: firstScroll(days, clock.now(), workStart) }));
  // Browsers don't know `contentOffset`.
  useLayoutEffect(() => scroller.current?.scrollTo({ ...offset, animated: false }), [offset]);
  const inSight = useRef<InSight>({ top: offset.y, height: 0 });
  const grid = useRef<View>(null);
  useHeldScroll(grid);

  return (
    <View testID="time-grid" style={styles.fill} onLayout={onLayout}>
      {days.length > 1 ? <DayHeads days={days} colW={colW} onSelectDay={props.onSelectDay} /> : null}
      <AllDayLane lanes={lanes} colW={colW} onOpen={props.onOpen} />
      <ScrollView
        ref={scroller}
        // By keyboard, an empty day is scrolled too.
        tabIndex={0}
        style={styles.fill}
        contentOffset={offset}
        scrollEventThrottle={100}
        onScroll={({ nativeEvent }) => {
          inSight.current.top = nativeEvent.contentOffset.y;
        }}
        onLayout={({ nativeEvent }) => {
          inSight.current.height = nativeEvent.layout.height;
        }}
        contentContainerStyle={{ paddingTop: GRID_TOP, paddingBottom: GRID_TOP + bottom }}
      >
        <View ref={grid} style={{ height: GRID_HEIGHT }}>
          <HourLines days={days} colW={colW} workStart={workStart} workEnd={workEnd} workDays={workDays} />
          <NewEventLayer days={days} colW={colW} onCreate={props.onCreate} />
          {invites && days[0] ? (
            <EmptyDay
              key={days[0]}
              day={days[0]}
              workStart={workStart}
              runs={occurrences}
              inSight={() => inSight.current}
            />
          ) : null}
          {occurrences.map((run) => (
            <PlannedRun
              key={`${run.automationId} ${run.at}`}
              run={run}
              days={days}
              colW={colW}
              onOpen={props.onOpenOccurrence}
            />
          ))}
          {ghosts.map((block) => (
            <SuggestedBlock key={block.id} block={block} days={days} colW={colW} onOpen={props.onOpenGhost} />
          ))}
          {days.flatMap((day, dayIndex) => {
            const { segments = [], columns } = byDay.get(dayKey(day)) ?? {};
            return segments.map((segment) => {
              const { event, id } = segment.item;
              const column = columns?.get(id);
              return column ? (
                <EventBlock
                  // A finger keeps hold of an event that is being saved.
                  key={`${calendarEvents.firstId(id)} ${dayIndex}`}
                  e={event}
                  conflict={conflicts.has(id)}
                  {...placeOf(segment, column, { dayIndex, colW })}
                  colW={colW}
                  dayCount={days.length}
                  dayIndex={dayIndex}
                  draggable={event.editable && !segment.startsBefore && !segment.endsAfter}
                  onOpen={props.onOpen}
                  onMove={props.onMove}
                />
              ) : null;
            });
          })}
          <NowLine days={days} colW={colW} />
        </View>
      </ScrollView>
    </View>
  );
});

const styles = StyleSheet.create({ fill: { flex: 1 } });
