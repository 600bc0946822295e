/*
 * Picks the events to show by calendar, status, the owner's response and time.
 */
import type { Calendar, CalendarEvent } from '@ruvo/protocol/time/calendar';
import { type TimeWindow, touches } from './loaded-windows';

interface Choice {
  calendars: readonly Calendar[];
  showDeclined: boolean;
}

/** The events that a calendar shows between two times, in no order. */
export function visibleEvents(
  events: Iterable<CalendarEvent>,
  { calendars, showDeclined }: Choice,
  window: TimeWindow,
): CalendarEvent[] {
  // Holds the hidden calendars rather than the visible ones, so an event whose calendar isn't in
  // the list is still shown.
  const hidden = new Set(calendars.filter(({ visible }) => !visible).map(({ id }) => id));
  return [...events].filter(
    (event) =>
      !hidden.has(event.calendarId) &&
      event.status !== 'cancelled' &&
      (showDeclined || event.myResponse !== 'declined') &&
      touches(event, window),
  );
}
