// The events of the calendar, and what people do to them. Each change fails when nothing comes of it.

import { eventSpan } from '@ruvo/client/time/day-layout';
import type { CalendarEvent, RecurScope } from '@ruvo/protocol/time/calendar';
import type { EventInput, EventPatch, RsvpBody } from '@ruvo/protocol/time/calendar-bodies';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { deeds, marksIn } from '#/state/deeds';
import { createRecords } from '#/state/records/create-records';
import { getStatus } from './calendar-status';
import { applyEventPatch, draftEvent, isSameEvent } from './drafts';
import { eventInPlaceOf, eventOnceCalled, kin, partsOf } from './event-rows';
import { areLoaded, forgetFarWindows, loadWindows, outdate, remindOf, show } from './event-windows';
import { touches } from './loaded-windows';
import { plannedRuns } from './planned-runs';
import { eventOrSeries, eventsNear, isSeries, parseEvent } from './read-events';
import { tellLost } from './tell-failure';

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
  async loadOne(id) {
    const event = await eventOrSeries(id);
    return event && isSeries(event) ? undefined : event;
  },
  isKnown: ({ start, end }) => areLoaded(Date.parse(start), Date.parse(end)),
  kin,
  changedAt: 'updatedAt',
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

/** The event as it is by now. Others may have made it one of a row, or moved that: then it has another id. */
export const eventNow = (event: CalendarEvent): CalendarEvent =>
  events.find(event.id) ?? [...events.get().rows.values()].find((now) => kin.isSame(event, now)) ?? event;

/** The event that has this id, or had it. Undefined when it is gone; fails while nobody can tell. */
export async function eventById(id: string, was?: CalendarEvent | null): Promise<CalendarEvent | undefined> {
  await events.reloadOne(id);
  return events.find(id) ?? (was ? eventInPlaceOf(was) : eventOnceCalled(id));
}

const creation = {
  draft: (input: EventInput) => draftEvent(getStatus(), input),
  isTwin: isSameEvent,
  near: (event: CalendarEvent) => eventsNear(event),
};

export const createEvent = events.creation<EventInput>('create', {
  ...creation,
  send: (input) => ostrel.time.createEvent(input),
  isWritten: true,
});

/** An event that was offered. */
interface Offered extends EventInput {
  card?: {
    /** What is to be noted at which place once it stands in the calendar. */
    place: string;
    mark: string | number;
    /** The starts of all that it offers, by which they are noted, where only one is wanted. */
    choice?: readonly string[];
  };
}

/** Another device may have accepted it, or another time of the same choice. */
async function findAccepted({ card, ...input }: Offered): Promise<CalendarEvent | undefined> {
  const draft = draftEvent(getStatus(), input);
  const wanted = [draft, ...(card?.choice ?? []).map((start) => ({ ...draft, start }))];
  const times = wanted.map(({ start }) => Date.parse(start));
  const [start = '', end = ''] = [Math.min(...times), Math.max(...times)].map((at) =>
    new Date(at).toISOString(),
  );
  const near = await eventsNear({ start, end });
  return near.find((event) => event.status !== 'cancelled' && wanted.some((one) => isSameEvent(one, event)));
}

function noteAccepted({ card }: Offered, id: string) {
  if (!card) return;
  const start = Date.parse(events.find(id)?.start ?? '');
  const mark = card.choice?.find((other) => Date.parse(other) === start) ?? card.mark;
  void deeds.change(card.place, (before) => [...marksIn(before), mark]);
}

const metThere = new Set<string>();

/** Whether somebody had accepted it before it was accepted here. */
export const stoodThere = ({ id }: CalendarEvent) => metThere.has(id);

/** Whoever offered it does so again when nothing comes of it. */
export const acceptEvent = events.creation<Offered>('accept', {
  ...creation,
  async send(offered) {
    const { card: _, ...input } = offered;
    const found = await findAccepted(offered);
    if (found) metThere.add(found.id);
    return found ?? ostrel.time.createEvent(input);
  },
  onDone: noteAccepted,
  outlives: true,
});

const change = {
  apply: applyEventPatch,
  about: partsOf,
  send: (id: string, { scope, ...patch }: EventPatch) => ostrel.time.updateEvent(id, patch, scope),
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
