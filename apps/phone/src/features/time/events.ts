// The events of the calendar, and what people do to them. Each change fails when nothing comes of it.

import { eventSpan } from '@ruvo/client/time/day-layout';
import { addDays } from '@ruvo/client/time/days';
import type { CalendarEvent, RecurScope } from '@ruvo/protocol/time/calendar';
import type { EventInput, EventPatch, RsvpBody } from '@ruvo/protocol/time/calendar-bodies';
import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { deeds, marksIn } from '#/state/deeds';
import { createRecords } from '#/state/records/create-records';
import { isSame } from '#/state/records/same';
import { getStatus } from './calendar-status';
import { applyEventPatch, draftEvent, isSameEvent } from './drafts';
import {
  isAlike,
  isSameOfRow,
  isUnclear,
  mayBeSame,
  NEAR_DAYS,
  provesGone,
  rowOf,
  spread,
} from './event-rows';
import { areLoaded, forgetFarWindows, loadWindows, outdate, remindOf, show } from './event-windows';
import { touches } from './loaded-windows';
import { plannedRuns } from './planned-runs';
import { tellLost } from './tell-failure';

const isTime = (value: unknown) => isText(value) && !Number.isNaN(Date.parse(value));

function parseEvent(value: unknown): CalendarEvent | null {
  const { id, title, start, end, attendees } = recordOf(value);
  const isEvent = isText(id) && typeof title === 'string' && isTime(start) && isTime(end);
  return isEvent ? ({ ...recordOf(value), attendees: listOf(attendees) } as unknown as CalendarEvent) : null;
}

const distance = ({ start }: CalendarEvent) => Math.abs(Date.parse(start) - clock.now());

/** More would find no room. */
const CACHED_MAX = 250;
const HELD_MAX = 1500;

export const events = createRecords<CalendarEvent>({
  name: 'events',
  parse: parseEvent,
  load(run) {
    const [asked, askedForRuns] = [events.moment(), plannedRuns.moment()];
    return loadWindows(run, (answer, window) => {
      events.take(answer.events, asked, (event) => touches(event, window));
      const isIn = ({ at }: { at: string }) => touches({ start: at, end: at }, window);
      if (answer.occurrences) plannedRuns.take(answer.occurrences, askedForRuns, isIn);
    });
  },
  loadOne: (id) => ostrel.time.event(id),
  isKnown: ({ start, end }) => areLoaded(Date.parse(start), Date.parse(end)),
  kin: {
    nameOf: rowOf,
    isSame: isSameOfRow,
    isAlike,
    isUnclear,
    provesGone,
    near: (event) => eventsAround(event),
  },
  mark: (event) => ({ ...event, syncState: 'pending' }),
  cached: (all) => all.sort((a, b) => distance(a) - distance(b)).slice(0, CACHED_MAX),
  onLost: tellLost,
});

/** The calendar shows another time. */
export function setView(from: number, to: number) {
  if (show([from, to])) void events.reload();
  if (events.get().rows.size <= HELD_MAX) return;
  const kept = forgetFarWindows();
  events.forget((event) => !kept.some((window) => touches(event, window)));
}

/** With the planned runs, as they follow the account. */
export const allEvents = {
  async start() {
    outdate();
    await Promise.all([events.start(), plannedRuns.start()]);
  },
  reload() {
    outdate();
    return events.reload();
  },
  reset() {
    show(null);
    remindOf([]);
    outdate();
    events.reset();
    plannedRuns.reset();
  },
};

async function eventsNear({ start, end }: CalendarEvent, days = 1): Promise<CalendarEvent[]> {
  const [from, to] = [addDays(Date.parse(start), -days), addDays(Date.parse(end), days)];
  const range = { from: new Date(from).toISOString(), to: new Date(to).toISOString() };
  return (await ostrel.time.events(range)).events;
}

const eventsAround = (event: CalendarEvent) => eventsNear(event, NEAR_DAYS);

/** What stands in the place of an event that is gone. */
export async function eventInPlaceOf(event: CalendarEvent): Promise<CalendarEvent | undefined> {
  const near = await eventsAround(event);
  const distance = ({ start }: CalendarEvent) => Math.abs(Date.parse(start) - Date.parse(event.start));
  const alike = near.filter((now) => mayBeSame(event, now)).sort((a, b) => distance(a) - distance(b));
  return near.find((now) => isSameOfRow(event, now)) ?? alike[0];
}

const creation = {
  draft: (input: EventInput) => draftEvent(getStatus(), input),
  isTwin: isSameEvent,
  near: eventsNear,
};

export const createEvent = events.creation<EventInput>('create', {
  ...creation,
  send: (input) => ostrel.time.createEvent(input),
  isWritten: true,
});

/** An event that was offered. */
interface Offered extends EventInput {
  /** The place of the card that offered it, and what is to be noted there once it stands in the calendar. */
  card?: { place: string; mark: string | number };
}

/** Whoever offered it does so again when nothing comes of it. */
export const acceptEvent = events.creation<Offered>('accept', {
  ...creation,
  send: ({ card: _, ...input }) => ostrel.time.createEvent(input),
  onDone: ({ card }) => card && void deeds.change(card.place, (before) => [...marksIn(before), card.mark]),
  outlives: true,
});

const change = {
  apply: applyEventPatch,
  about(event: CalendarEvent, { scope: _, ...patch }: EventPatch) {
    // Servers have midnights of their own for whole days.
    const now = { ...event, ...eventSpan(event) };
    return Object.keys(patch).map((name) => now[name as keyof CalendarEvent]);
  },
  send: (id: string, { scope, ...patch }: EventPatch) => ostrel.time.updateEvent(id, patch, scope),
  /** One of a row may be another event after that. By which rule it repeats, not every server says of each. */
  async findMoved(after: CalendarEvent, { scope = 'this', recurrence: _, ...patch }: EventPatch) {
    if (scope === 'this') return [];
    const isDone = (event: CalendarEvent) =>
      isSameEvent(after, event) && isSame(change.about(after, patch), change.about(event, patch));
    return (await eventsNear(after)).filter((event) => mayBeSame(after, event) && isDone(event));
  },
  spread,
  onDone: reloadRow,
};

const update = events.change<EventPatch>('update', { ...change, isWritten: true });
const move = events.change<EventPatch>('move', { ...change, outlives: true });

/** The others of its row have changed with it. */
function reloadRow({ scope }: { scope?: RecurScope }) {
  if (scope !== 'this') void allEvents.reload();
}

export const updateEvent = (event: CalendarEvent, patch: EventPatch, scope: RecurScope) =>
  update(event, { ...patch, scope });

/** As a finger does: nobody has written anything. */
export const moveEvent = (event: CalendarEvent, times: EventPatch, scope: RecurScope) =>
  move(event, { ...times, scope });

const remove = events.change<{ scope: RecurScope }>('remove', {
  apply: () => null,
  /** Who deletes it has seen this of it. */
  about: (event) => [event.title, event.notes, event.location, eventSpan(event)],
  send: (id, { scope }) => ostrel.time.deleteEvent(id, scope),
  onDone: reloadRow,
  outlives: true,
});

export const deleteEvent = (event: CalendarEvent, scope: RecurScope) => remove(event, { scope });

export const rsvp = events.change<Pick<RsvpBody, 'response'>>('rsvp', {
  apply: (event, { response }) => ({
    ...event,
    myResponse: response,
    attendees: event.attendees.map((guest) => (guest.self ? { ...guest, response } : guest)),
  }),
  about: ({ myResponse }) => myResponse,
  send: (id, { response }) => ostrel.time.rsvp(id, response),
  outlives: true,
});
