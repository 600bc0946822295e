import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import {
  type Column,
  conflictIds,
  type DaySegment,
  daySegments,
  eventSpan,
  inAllDayLane,
  type LaneRow,
  laneRows,
  layoutColumns,
  type Placed,
} from './day-layout';
import { dayKey } from './days';

export interface PlacedEvent extends Placed {
  event: CalendarEvent;
}

interface DayOfEvents {
  segments: DaySegment<PlacedEvent>[];
  /** By id. */
  columns: ReadonlyMap<string, Column>;
}

interface EventLayout {
  /** What stands above the days. */
  lanes: LaneRow<PlacedEvent>[];
  /** By "YYYY-MM-DD", for each of the days. */
  days: ReadonlyMap<string, DayOfEvents>;
  /** The ids of events that overlap others. */
  conflicts: ReadonlySet<string>;
}

/** Everything that a view of several days draws, from one look at each event. */
export function layOutEvents(events: readonly CalendarEvent[], days: readonly number[]): EventLayout {
  const [long, timed]: [PlacedEvent[], PlacedEvent[]] = [[], []];
  for (const event of events) {
    const span = eventSpan(event);
    (inAllDayLane(event, span) ? long : timed).push({ id: event.id, event, ...span });
  }
  const byDay = new Map(days.map((day) => [dayKey(day), [] as DaySegment<PlacedEvent>[]]));
  for (const item of timed)
    for (const segment of daySegments(item, days)) byDay.get(segment.day)?.push(segment);
  return {
    lanes: laneRows(long, days),
    days: new Map(
      [...byDay].map(([day, segments]) => [
        day,
        { segments, columns: layoutColumns(segments.map(({ item }) => item)) },
      ]),
    ),
    conflicts: conflictIds(timed),
  };
}
