// Rows as they are shown until the server has answered.

import { eventSpan } from '@ruvo/client/time/day-layout';
import { addMinutes, fromDayKey } from '@ruvo/client/time/days';
import { keyBetween } from '@ruvo/client/time/order-keys';
import type { Attendee, Calendar, CalendarEvent } from '@ruvo/protocol/time/calendar';
import type { EventInput, EventPatch } from '@ruvo/protocol/time/calendar-bodies';
import type { TodoInput } from '@ruvo/protocol/time/todo-bodies';
import type { Todo, TodoList } from '@ruvo/protocol/time/todos';
import { clock } from '#/platform/clock';
import type { Status } from './calendar-status';

/**
 * Keeps ids apart that are made in the same millisecond: at clock 1000 ("rs" in base 36), the
 * first two are tmp_rs0 and tmp_rs1.
 */
let made = 0;

/** An id until the server gives one. */
const tmpId = (prefix = 'tmp') => `${prefix}_${clock.now().toString(36)}${(made++).toString(36)}`;

const now = () => new Date(clock.now()).toISOString();

/**
 * What stands before `...fields` is a default that the input may replace; what stands after it is
 * fixed for a draft, whatever the input says. Moving a line across the spread changes who wins.
 */
export function draftEvent(
  { calendars, settings }: Pick<Status, 'calendars' | 'settings'>,
  input: EventInput,
): CalendarEvent {
  // Video, notification and duration are instructions for the request, so they are kept out of the
  // row. The default duration applies only when none is given.
  const { addVideo, notifyGuests, durationMin = settings.defaultDurationMin, attendees, ...fields } = input;
  const calendar = calendarFor(calendars, input.calendarId);
  // An exact start wins over a whole day, and without either it starts now. The end follows the
  // same way: a given `end` comes in with the fields, then the end date counts, then start plus
  // duration, so 10:00 with 30 minutes ends at 10:30.
  const start = input.start ?? dayStart(input.startDate) ?? now();
  return {
    providerEventId: null,
    htmlLink: null,
    conferenceUrl: null,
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
    allDay: false,
    end: dayStart(input.endDate) ?? new Date(addMinutes(Date.parse(start), durationMin)).toISOString(),
    ...fields,
    id: tmpId('ev'),
    calendarId: calendar?.id ?? '',
    provider: calendar?.provider ?? 'ruvo',
    start,
    status: 'confirmed',
    attendees: guests(attendees),
    source: 'user',
    syncState: 'pending',
    editable: true,
    updatedAt: now(),
  };
}

/**
 * An unknown or absent id falls back to the default calendar. Without that too it gives undefined,
 * and the draft gets an empty calendar id.
 */
const calendarFor = (calendars: readonly Calendar[], id?: string) =>
  calendars.find((calendar) => calendar.id === id) ?? calendars.find(({ isDefault }) => isDefault);

/**
 * Gives undefined without a day, so that `??` goes on to the next choice.
 */
const dayStart = (day?: string) => (day ? new Date(fromDayKey(day)).toISOString() : undefined);

/** Those who were invited before keep their answers. */
const guests = (invited: EventInput['attendees'] = [], before: readonly Attendee[] = []): Attendee[] =>
  invited.map(({ email, name, optional = false }) => ({
    organizer: false,
    self: false,
    response: 'needsAction',
    ...before.find((guest) => guest.email === email),
    email,
    ...(name && { name }),
    optional,
  }));

/** The event as it is after the change. */
export function applyEventPatch(event: CalendarEvent, patch: EventPatch): CalendarEvent {
  // These steer the request and are no parts of the event. Guests are rebuilt only if the patch
  // has them; an empty list removes them all.
  const { scope, etag, addVideo, notifyGuests, durationMin, attendees, ...fields } = patch;
  return {
    ...event,
    ...fields,
    ...(attendees && { attendees: guests(attendees, event.attendees) }),
  };
}

/** It comes before all that are open. */
export function draftTodo(todos: readonly Todo[], list: TodoList | undefined, input: TodoInput): Todo {
  const open = todos.filter(({ doneAt }) => !doneAt).map(({ sortKey }) => sortKey);
  // The least key by string order: of "b", "a5" and "c" it is "a5". With nothing open it stays
  // null, and keyBetween gets no bound on either side.
  const first = open.reduce<string | null>(
    (least, key) => (least !== null && least < key ? least : key),
    null,
  );
  return {
    notes: null,
    dueDate: null,
    dueAt: null,
    plannedFor: null,
    agentId: null,
    priority: 0,
    assignee: 'me',
    parentId: null,
    recurrence: null,
    sessionId: null,
    ...input,
    id: tmpId('todo'),
    listId: list?.id ?? input.listId ?? '',
    sortKey: keyBetween(null, first),
    scheduledEventId: null,
    doneAt: null,
    automationId: null,
    runStatus: null,
    runSummary: null,
    createdBy: 'user',
    carriedOver: false,
    syncState: 'pending',
    provider: list?.provider ?? 'ruvo',
    updatedAt: now(),
  };
}

/** Whether an event that the server has is the one that was drafted here. */
export const isSameEvent = (draft: CalendarEvent, event: CalendarEvent) =>
  draft.title.trim() === event.title && eventSpan(draft).start === eventSpan(event).start;
