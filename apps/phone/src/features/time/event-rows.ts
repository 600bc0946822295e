// Rows of events: by which each is known, and what becomes of it when others change. A row gets another id when it is split,
// and its events do when their time changes.

import { eventSpan } from '@ruvo/client/time/day-layout';
import { addDays, dayKey, daysBetween } from '@ruvo/client/time/days';
import { isRecurring, parseInstanceId, seriesOf } from '@ruvo/client/time/event-series';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import type { EventPatch } from '@ruvo/protocol/time/calendar-bodies';
import type { Kin } from '#/state/records/rules';
import { isSame } from '#/state/records/same';
import { isSameEvent } from './drafts';
import { eventOrSeries, eventsNear } from './read-events';

/** An event that doesn't repeat is a row of its own. */
const rowOf = (event: CalendarEvent) => seriesOf(event) ?? event.id;

/** When its row has it, wherever it was moved by itself. */
const placeOf = ({ originalStart, start }: CalendarEvent) => Date.parse(originalStart ?? start);

const isSameOfRow = (was: CalendarEvent, now: CalendarEvent) =>
  rowOf(was) === rowOf(now) && (!now.originalStart || dayKey(placeOf(was)) === dayKey(placeOf(now)));

const isChangedSince = (was: CalendarEvent, now: CalendarEvent) =>
  (isRecurring(was) || rowOf(was) === rowOf(now)) && Date.parse(now.updatedAt) > Date.parse(was.updatedAt);

/** Of a row that was moved or split since: it may stand on another day, and the row have another id and title. */
const mayBeSame = (was: CalendarEvent, now: CalendarEvent) =>
  isChangedSince(was, now) &&
  (rowOf(was) === rowOf(now) || was.title === now.title || was.start === now.start);

/** Whether the one that it was may still be there as this one: who splits a row may change all that it says. */
const isUnclear = isChangedSince;

/** What gives an event another id changes the later ones of its row, too. */
const provesGone = (was: CalendarEvent, now: CalendarEvent) =>
  rowOf(was) === rowOf(now) && placeOf(was) < placeOf(now) && !isChangedSince(was, now);

/** Within so many days there is another one of a row that happens each week. */
const NEAR_DAYS = 8;

/** Whether another one, seen beside it, could later be taken for it. */
const isAlike = (event: CalendarEvent, other: CalendarEvent) => {
  const days = Math.abs(daysBetween(Date.parse(event.start), Date.parse(other.start)));
  return (
    mayBeSame(event, other) || (isRecurring(event) && rowOf(event) !== rowOf(other) && days <= NEAR_DAYS)
  );
};

/** What a change to more than one event makes of another of its row, once `from` has become `now`. */
const spread = ({ scope = 'this', ...patch }: EventPatch) =>
  scope === 'this' || Object.keys(patch).length === 0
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

/** The parts of an event that a change is about. A zone only comes with a rule. */
export function partsOf(event: CalendarEvent, { scope: _, tz: __, ...patch }: EventPatch): unknown[] {
  // Servers have midnights of their own for whole days.
  const now = { ...event, ...eventSpan(event) };
  return Object.keys(patch).map((name) => now[name as keyof CalendarEvent]);
}

/** One of a row may be another event after a change. By which rule it repeats, not every server says of each. */
const isAfter =
  (after: CalendarEvent, { recurrence: _, ...patch }: EventPatch) =>
  (event: CalendarEvent) =>
    mayBeSame(after, event) &&
    isSameEvent(after, event) &&
    isSame(partsOf(after, patch), partsOf(event, patch));

/** How changes keep hold of their events. */
export const kin: Kin<CalendarEvent> = {
  nameOf: rowOf,
  isSame: isSameOfRow,
  mayBecomeMany: (event) => seriesOf(event) === null,
  spread,

  /** Those of its own row by their ids: what becomes of it may have the same name. */
  alikeIn(others, event) {
    const alike = [...others].filter((other) => isAlike(event, other));
    return [...new Set(alike.map((other) => (rowOf(other) === rowOf(event) ? other.id : rowOf(other))))];
  },

  async find({ from, after, known, wish, isOther }) {
    const near = await eventsNear(from, NEAR_DAYS);
    const same = near.find((event) => isSameOfRow(from, event)) ?? known;
    if (same) return same;
    const { scope = 'this' }: EventPatch = wish;
    const changed = after && scope !== 'this' ? await eventsNear(after) : [];
    const own = changed.filter(isAfter(after ?? from, wish)).find((event) => !isOther(event));
    if (own || near.some((event) => provesGone(from, event))) return own ?? null;
    return near.some((event) => !isOther(event) && isUnclear(from, event)) ? undefined : null;
  },
};

/** Less than half a week: a row that happens each week is moved to the next of its days by no more. */
const MOVED_DAYS = 3;

/** The event that an old id meant. It names the row and the day; a single event that repeats by now was the row's first. */
export async function eventOnceCalled(id: string): Promise<CalendarEvent | undefined> {
  const { masterId, originalStart } = parseInstanceId(id) ?? { masterId: id, originalStart: null };
  const row = await eventOrSeries(masterId);
  const wasAt = Date.parse(originalStart ?? row?.start ?? '');
  if (Number.isNaN(wasAt)) return undefined;
  const start = new Date(wasAt).toISOString();
  const daysFrom = (event: CalendarEvent) => Math.abs(daysBetween(wasAt, placeOf(event)));
  const near = (await eventsNear({ start, end: start }, MOVED_DAYS + 1)).filter(
    (event) => isRecurring(event) && daysFrom(event) <= MOVED_DAYS,
  );
  // Where there are more, nobody knows which of them it was.
  const oneOf = (found: CalendarEvent[]) =>
    found.find((event) => daysFrom(event) === 0) ?? (found.length === 1 ? found[0] : undefined);
  const own = oneOf(near.filter((event) => rowOf(event) === masterId));
  if (own || !row) return own;
  const alike = near.filter((event) => event.title === row.title || placeOf(event) === wasAt);
  const isRest = await Promise.all(alike.map((event) => isOfRest(event, row, wasAt)));
  return oneOf(alike.filter((_, index) => isRest[index]));
}

/** Whether its row took over where the other one ended, as when that was split, rather than having been beside it. */
async function isOfRest(event: CalendarEvent, row: CalendarEvent, wasAt: number): Promise<boolean> {
  const rest = await eventOrSeries(rowOf(event));
  if (!rest) return false;
  const begin = addDays(Date.parse(rest.start), -daysBetween(wasAt, placeOf(event)));
  const beside = await eventsNear({ start: rest.start, end: rest.start }, NEAR_DAYS);
  const isLeft = beside.some((one) => rowOf(one) === row.id && daysBetween(begin, placeOf(one)) >= 0);
  return begin > Date.parse(row.start) && !isLeft;
}

/** What stands in the place of an event that is gone. */
export async function eventInPlaceOf(event: CalendarEvent): Promise<CalendarEvent | undefined> {
  const near = await eventsNear(event, NEAR_DAYS);
  const distance = ({ start }: CalendarEvent) => Math.abs(Date.parse(start) - Date.parse(event.start));
  const alike = near.filter((now) => mayBeSame(event, now)).sort((a, b) => distance(a) - distance(b));
  return near.find((now) => isSameOfRow(event, now)) ?? alike[0];
}
