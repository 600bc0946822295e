// Rows of events: by which each is known, and what becomes of it when others change. A row gets another id when it is split,
// and its events do when their time changes.

import { addDays, dayKey, daysBetween } from '@ruvo/client/time/days';
import { isRecurring, seriesOf } from '@ruvo/client/time/event-series';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import type { EventPatch } from '@ruvo/protocol/time/calendar-bodies';

/** An event that doesn't repeat is a row of its own. */
export const rowOf = (event: CalendarEvent) => seriesOf(event) ?? event.id;

/** When its row has it, wherever it was moved by itself. */
const placeOf = ({ originalStart, start }: CalendarEvent) => Date.parse(originalStart ?? start);

export const isSameOfRow = (was: CalendarEvent, now: CalendarEvent) =>
  rowOf(was) === rowOf(now) && (!now.originalStart || dayKey(placeOf(was)) === dayKey(placeOf(now)));

const isChangedSince = (was: CalendarEvent, now: CalendarEvent) =>
  isRecurring(was) && Date.parse(now.updatedAt) > Date.parse(was.updatedAt);

/** Of a row that was moved or split since: it may stand on another day, and the row have another id and title. */
export const mayBeSame = (was: CalendarEvent, now: CalendarEvent) =>
  isChangedSince(was, now) &&
  (rowOf(was) === rowOf(now) || was.title === now.title || was.start === now.start);

/** Whether the one that it was may still be there as this one: who splits a row may change all that it says. */
export const isUnclear = isChangedSince;

/** What gives an event another id changes the later ones of its row, too. */
export const provesGone = (was: CalendarEvent, now: CalendarEvent) =>
  rowOf(was) === rowOf(now) && placeOf(was) < placeOf(now) && !isChangedSince(was, now);

/** Within so many days there is another one of a row that happens each week. */
export const NEAR_DAYS = 8;

/** Whether another one, seen beside it, could later be taken for it. */
export const isAlike = (event: CalendarEvent, other: CalendarEvent) => {
  const days = Math.abs(daysBetween(Date.parse(event.start), Date.parse(other.start)));
  return (
    mayBeSame(event, other) || (isRecurring(event) && rowOf(event) !== rowOf(other) && days <= NEAR_DAYS)
  );
};

/** What a change to more than one event makes of another of its row, once `from` has become `now`. */
export const spread = ({ scope = 'this', ...patch }: EventPatch) =>
  scope === 'this'
    ? undefined
    : (other: CalendarEvent, from: CalendarEvent, now: CalendarEvent): CalendarEvent => {
        const isReached = scope === 'all' || placeOf(other) >= placeOf(from);
        // It may have been loaded after the change, and before its answer came.
        const isSeen = Date.parse(other.updatedAt) >= Date.parse(now.updatedAt);
        if (!isReached || rowOf(other) !== rowOf(from) || isSeen) return other;
        const { start, end, startDate, endDate, ...rest } = patch;
        const changed = Object.keys(rest).map((name) => [name, now[name as keyof CalendarEvent]]);
        // Where the server has put it elsewhere than asked, nobody knows where the others are.
        const isMoved = start && Date.parse(start) === Date.parse(now.start);
        return {
          ...other,
          ...Object.fromEntries(changed),
          ...(isMoved && timesOf(now, daysBetween(placeOf(from), placeOf(other)))),
          recurringEventId: rowOf(now),
        };
      };

/** The times of an event of the same row, so many days later. */
function timesOf({ allDay, start, end }: CalendarEvent, days: number) {
  const [from, to] = [addDays(Date.parse(start), days), addDays(Date.parse(end), days)];
  const first = new Date(from).toISOString();
  const dates = { startDate: dayKey(from), endDate: dayKey(to) };
  return { start: first, end: new Date(to).toISOString(), originalStart: first, ...(allDay && dates) };
}
