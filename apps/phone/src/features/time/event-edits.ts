// What people do to the events of their calendar.

import { eventSpan } from '@ruvo/client/time/day-layout';
import { addDays } from '@ruvo/client/time/days';
import type { CalendarEvent, RecurScope } from '@ruvo/protocol/time/calendar';
import type { EventInput, EventPatch, RsvpBody } from '@ruvo/protocol/time/calendar-bodies';
import { ostrel } from '#/state/connection/ostrel';
import { applyEventPatch, draftEvent, isSameEvent } from './drafts';
import { createRowEdits } from './row-edits';
import { reloadEventsSoon } from './time-news';
import { eventOf } from './time-state';
import { getTime } from './time-store';
import type { UnsavedEdit } from './unsaved-edits';

const events = createRowEdits('event', {
  rows: (state) => state.events,
  pending: (state) => state.pendingEvents,
  rowOf: eventOf,
  read: (id) => ostrel.time.event(id),
  reload: reloadEventsSoon,
});

/** An offer that was accepted is there to be accepted again when it is refused; other events wait for their writer. */
export function createEvent(input: EventInput, isOffer = false): Promise<CalendarEvent | null> {
  return events.create(draftEvent(getTime(), input), {
    send: () => ostrel.time.createEvent(input),
    find: eventsLike,
    typed: input,
    isOffer,
  });
}

async function eventsLike(draft: CalendarEvent): Promise<CalendarEvent[]> {
  const [from, to] = [addDays(Date.parse(draft.start), -1), addDays(Date.parse(draft.end), 1)];
  const range = { from: new Date(from).toISOString(), to: new Date(to).toISOString() };
  return (await ostrel.time.events(range)).events.filter((event) => isSameEvent(draft, event));
}

/** Gives the id of an event, if the server has what was written before the app ended. */
export async function findSavedEvent({ isNew, id, typed }: UnsavedEdit): Promise<string | undefined> {
  if (isNew) return (await eventsLike(draftEvent(getTime(), typed as EventInput)))[0]?.id;
  const { scope, ...patch } = typed as EventPatch;
  return events.findSaved(id, patch);
}

/** `isDeed` when nobody wrote anything, as when an event is moved by a finger. */
export const updateEvent = (
  event: CalendarEvent,
  patch: EventPatch,
  scope: RecurScope = 'this',
  isDeed = false,
) =>
  events.change(event, {
    apply: (now) => applyEventPatch(now, patch),
    about: (row) => {
      // Servers have midnights of their own for whole days.
      const now = { ...row, ...eventSpan(row) };
      return Object.keys(patch).map((name) => now[name as keyof CalendarEvent]);
    },
    send: (id) => ostrel.time.updateEvent(id, patch, scope),
    findChanged: async (row) => (scope === 'this' ? undefined : (await eventsLike(row))[0]),
    [isDeed ? 'deed' : 'typed']: scope === 'this' ? patch : { ...patch, scope },
  });

export const deleteEvent = (event: CalendarEvent, scope: RecurScope = 'this') =>
  events.remove(event, (id) => ostrel.time.deleteEvent(id, scope), { removed: scope });

export const rsvp = (event: CalendarEvent, response: RsvpBody['response']) =>
  events.change(event, {
    apply: (now) => ({
      ...now,
      myResponse: response,
      attendees: now.attendees.map((guest) => (guest.self ? { ...guest, response } : guest)),
    }),
    about: ({ myResponse }) => myResponse,
    send: (id) => ostrel.time.rsvp(id, response),
    deed: { response },
  });
