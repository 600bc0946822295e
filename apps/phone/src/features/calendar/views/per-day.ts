import { byPlace, daySegments, eventSpan } from '@ruvo/client/time/day-layout';
import { dayKey } from '@ruvo/client/time/days';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';

/** The events that touch each of the days, in the order in which the grid places them, by "YYYY-MM-DD". */
export function perDay(
  days: readonly number[],
  events: readonly CalendarEvent[],
): ReadonlyMap<string, CalendarEvent[]> {
  const byDay = new Map(days.map((day) => [dayKey(day), [] as CalendarEvent[]]));
  const placed = events.map((event) => ({ id: event.id, event, ...eventSpan(event) }));
  for (const item of placed.sort(byPlace)) {
    for (const { day } of daySegments(item, days)) byDay.get(day)?.push(item.event);
  }
  return byDay;
}
