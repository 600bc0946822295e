// Events, and what becomes of a row of them when some change.

import { addDays, addMinutes, dayAfter, dayKey, daysBetween, fromDayKey } from '@ruvo/client/time/days';
import { instanceId, parseInstanceId } from '@ruvo/client/time/event-series';
import type { Calendar, CalendarEvent, RecurScope } from '@ruvo/protocol/time/calendar';
import type { EventInput, EventPatch } from '@ruvo/protocol/time/calendar-bodies';
import type { Todo } from '@ruvo/protocol/time/todos';
import { notFound, Refusal } from '../refusal';
import { inZone } from './in-zone';
import { timesOf } from './repeats';
import { newId, now, type Series, type TimeRecords } from './time-records';

/**
 * Gives an instant one spelling, in UTC with milliseconds. The keys of `others` rely on it, as
 * they are compared as text.
 */
const iso = (time: number) => new Date(time).toISOString();

/** The events of a row that begin until then. */
function eventsOf({ event, others, until = Number.POSITIVE_INFINITY }: Series, to: number): CalendarEvent[] {
  // An event that doesn't repeat comes back whatever `to` says; callers that need a range filter
  // afterwards.
  if (!event.recurrence?.length) return [event];
  const { recurrence, allDay, tz } = event;
  // `until` is the first moment no longer in the row, hence one millisecond less for the last
  // start.
  const last = Math.min(to, until - 1);
  const times = inZone(allDay ? null : tz, () => timesOf(recurrence, Date.parse(event.start), last));
  return times.flatMap((time) => {
    const start = iso(time);
    const other = others[start];
    // Three cases: undefined means untouched, so the occurrence is built from the row; null means
    // deleted, and the empty list drops it; an event stands in for the one due here, even if it
    // has moved elsewhere.
    if (other !== undefined) return other ?? [];
    return {
      ...event,
      id: instanceId(event.id, start),
      recurringEventId: event.id,
      originalStart: start,
      ...spanAt(time, event),
    };
  });
}

/** The times of an event that begins then, and lasts as long as another. */
function spanAt(start: number, { allDay, ...other }: CalendarEvent) {
  const [from, to] = [Date.parse(other.start), Date.parse(other.end)];
  // All-day lengths are counted in days, at least one, because a day may have 23 or 25 hours.
  // Other events keep their exact length: 9:00 to 9:30 moved to 14:00 ends at 14:30.
  const end = allDay ? dayAfter(start, Math.max(1, daysBetween(from, to))) : start + to - from;
  const days = { startDate: dayKey(start), endDate: dayKey(end) };
  return { start: iso(start), end: iso(end), ...(allDay && days) };
}

/** An event that somebody has moved may stand so far from its first place. */
const MOVED_DAYS = 60;

/**
 * Rows are spread out beyond `to`, since an occurrence due later may have been moved into the
 * range. The filter then goes by actual times: `from` belongs to the range, `to` doesn't. Its last
 * condition keeps an event without length that stands exactly at `from`.
 */
export function eventsBetween(records: TimeRecords, from: number, to: number): CalendarEvent[] {
  return [...records.events.values()]
    .flatMap((series) => eventsOf(series, addDays(to, MOVED_DAYS)))
    .filter(
      ({ start, end }) => Date.parse(start) < to && (Date.parse(end) > from || Date.parse(start) >= from),
    );
}

/** The event of that id, with the row to which it belongs. */
export function findEvent({ events }: TimeRecords, id: string): { series: Series; event: CalendarEvent } {
  // An id is either a key of the table or made of a row's id and a first start. For the latter the
  // row is built up to that start and searched, so a deleted occurrence isn't found, while a moved
  // one still is.
  const series = events.get(id) ?? events.get(parseInstanceId(id)?.masterId ?? '');
  const start = parseInstanceId(id)?.originalStart;
  const event =
    !series || !start ? series?.event : eventsOf(series, Date.parse(start)).find((one) => one.id === id);
  if (!series || !event) throw notFound('event');
  return { series, event };
}

/** The event that gives time to a todo, until that time is over. */
export const eventFor = ({ events }: TimeRecords, todo: Todo): CalendarEvent | undefined =>
  [...events.values()].find(({ event }) => event.todoId === todo.id && Date.parse(event.end) > Date.now())
    ?.event;

type Times = Pick<EventInput, 'start' | 'end' | 'durationMin' | 'allDay' | 'startDate' | 'endDate'>;

/** The times of an event after a change. What isn't named stays, and so does the length. */
function timesAfter(change: Times, before: CalendarEvent | null, defaultMin: number) {
  const allDay = change.allDay ?? before?.allDay ?? false;
  const start = Date.parse(
    (allDay && change.startDate && iso(fromDayKey(change.startDate))) ||
      change.start ||
      before?.start ||
      now(),
  );
  // The first of these that is given decides: end date, end, the old length, a duration. An event
  // from 10:00 to 11:30 moved to 14:00 with no end named thus ends at 15:30. A `durationMin` in
  // the change overrules the old length.
  const end =
    (allDay && change.endDate && fromDayKey(change.endDate)) ||
    (change.end && Date.parse(change.end)) ||
    (before && !change.durationMin
      ? Date.parse(spanAt(start, before).end)
      : addMinutes(start, change.durationMin ?? defaultMin));
  if (end < start) throw new Refusal(400, 'invalid_time', 'An event can’t end before it starts.');
  // The end date is kept at least a day after the start date: a short all-day event on 5 March
  // gets 6 March.
  const days = { startDate: dayKey(start), endDate: dayKey(Math.max(end, dayAfter(start))) };
  return { allDay, start: iso(start), end: iso(end), ...(allDay && days) };
}

/**
 * The invited list replaces the old one, so whoever is missing from it drops out. Guests with the
 * same email keep their response, and their name if none is sent, but `optional` falls back to
 * false unless sent again.
 */
const guestsOf = (invited: EventInput['attendees'] = [], before: CalendarEvent['attendees'] = []) =>
  invited.map(({ email, name, optional = false }) => ({
    organizer: false,
    self: false,
    response: 'needsAction' as const,
    ...before.find((guest) => guest.email === email),
    email,
    ...(name && { name }),
    optional,
  }));

/**
 * Checks the right to write as well as choosing. Without a match, the first calendar is taken.
 */
function calendarFor({ calendars }: TimeRecords, id?: string): Calendar {
  const calendar = calendars.find((one) => (id ? one.id === id : one.isDefault)) ?? calendars[0];
  if (!calendar) throw notFound('calendar');
  if (calendar.access !== 'owner' && calendar.access !== 'writer') {
    throw new Refusal(403, 'needs_access', 'Ruvo may not write to this calendar.');
  }
  return calendar;
}

export function createEvent(records: TimeRecords, input: EventInput): CalendarEvent {
  const { addVideo, notifyGuests, durationMin, attendees, ...fields } = input;
  const calendar = calendarFor(records, input.calendarId);
  const id = newId('evt');
  // Order counts here: input overrides the nulls, reckoned times override the input, and the
  // fields after them can't be set by the caller.
  const event: CalendarEvent = {
    providerEventId: null,
    htmlLink: null,
    conferenceUrl: addVideo ? `https://meet.example/${id}` : null,
    notes: null,
    location: null,
    tz: null,
    recurrence: null,
    recurringEventId: null,
    originalStart: null,
    organizer: null,
    myResponse: null,
    reminders: null,
    color: null,
    ...fields,
    ...timesAfter(input, null, records.settings.defaultDurationMin),
    id,
    calendarId: calendar.id,
    provider: calendar.provider,
    status: 'confirmed',
    attendees: guestsOf(attendees),
    source: 'user',
    syncState: 'synced',
    editable: true,
    updatedAt: now(),
  };
  const series = { event, others: {} };
  records.events.set(id, series);
  return firstOf(series);
}

/** A row is known by its first event. */
const firstOf = (series: Series): CalendarEvent =>
  eventsOf(series, addDays(Date.parse(series.event.start), 400))[0] ?? series.event;

function patched(
  records: TimeRecords,
  event: CalendarEvent,
  patch: Omit<EventPatch, 'scope'>,
): CalendarEvent {
  const { etag, addVideo, notifyGuests, durationMin, attendees, calendarId, ...fields } = patch;
  const calendar = calendarFor(records, calendarId ?? event.calendarId);
  // Only a copy is made; the caller decides whether it replaces the row's event or a single
  // occurrence. The default length of 0 is never used, as the old event or `durationMin` gives
  // one.
  return {
    ...event,
    ...fields,
    ...timesAfter(patch, event, 0),
    calendarId: calendar.id,
    provider: calendar.provider,
    ...(addVideo && { conferenceUrl: `https://meet.example/${event.id}` }),
    ...(attendees && { attendees: guestsOf(attendees, event.attendees) }),
    updatedAt: now(),
  };
}

/** Gives the event that was changed, perhaps as the first of a new row. */
export function updateEvent(
  records: TimeRecords,
  id: string,
  { scope = 'this', ...patch }: EventPatch,
): CalendarEvent {
  const { series, event } = findEvent(records, id);
  const { originalStart } = event;
  // A single event, or a row addressed by its own id, is replaced whatever the scope, and
  // occurrences changed earlier stay.
  if (!originalStart) {
    series.event = patched(records, event, patch);
    return firstOf(series);
  }
  const changed = patched(records, event, patch);
  if (scope === 'this') {
    // The key is the first start, not the new one, because `eventsOf` looks for it where the row
    // would have placed it.
    series.others[originalStart] = changed;
    return changed;
  }
  const master = { ...changed, id: series.event.id, recurringEventId: null, originalStart: null };
  // Undefined leaves the repetition as it was, while null ends it.
  const recurrence = patch.recurrence === undefined ? series.event.recurrence : patch.recurrence;
  // All of them move as far as this one did.
  const moved = Date.parse(changed.start) - Date.parse(event.start);
  // Must be worked out before the split below, which gives the old row a new `until`.
  const until = series.until && series.until + moved;
  const isFirst = originalStart === series.event.start;
  // Splits the row: the old one stops just before this occurrence, and a new one begins with the
  // changed event, without the exceptions made earlier. From the first occurrence on means the
  // whole row, so that case goes further down.
  if (scope === 'following' && !isFirst) {
    const rest = { event: { ...master, id: newId('evt'), recurrence }, others: {}, until };
    series.until = Date.parse(originalStart);
    records.events.set(rest.event.id, rest);
    return firstOf(rest);
  }
  // If the occurrence of 15 March goes from 9:00 to 10:00 in a row begun on 1 March, the row now
  // begins on 1 March at 10:00. Exceptions are dropped, as their keys are starts from before the
  // move.
  series.event = { ...master, recurrence, ...spanAt(Date.parse(series.event.start) + moved, changed) };
  series.others = {};
  series.until = until;
  const now = iso(Date.parse(originalStart) + moved);
  // Finds the occurrence the caller changed at its new place. If the new repetition has none
  // there, the first of the row is given.
  return eventsOf(series, Date.parse(now)).find((one) => one.originalStart === now) ?? firstOf(series);
}

export function deleteEvent(records: TimeRecords, id: string, scope: RecurScope) {
  const { series, event } = findEvent(records, id);
  const { originalStart } = event;
  // Called only for its check: without the right to write it throws before anything is removed.
  calendarFor(records, event.calendarId);
  // Deleting from the first occurrence on would leave an empty row, so the row goes entirely.
  // Otherwise null marks one occurrence as gone, or `until` ends the row just before this one.
  if (!originalStart || scope === 'all' || (scope === 'following' && originalStart === series.event.start)) {
    records.events.delete(series.event.id);
  } else if (scope === 'this') series.others[originalStart] = null;
  else series.until = Date.parse(originalStart);
}
