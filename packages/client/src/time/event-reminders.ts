// The reminders that this device plans by itself for the events of the calendar.

import type { CalendarEvent } from '@ruvo/protocol/time/calendar';

const MIN_MS = 60_000;
export const REMINDER_HORIZON_MS = 48 * 60 * MIN_MS;
/** Systems plan only so many notifications for an app. */
export const MAX_LOCAL_REMINDERS = 40;
/** Minutes before an event that says nothing of reminders. */
export const DEFAULT_REMINDER_MIN = 10;
export const SNOOZE_MIN = 10;
export const REMINDER_PREFIX = 'evrem:';

/** Its id changes with the event, the lead time and the start, and only then. */
export interface PlannedReminder {
  id: string;
  at: number;
  title: string;
  body: string;
  data: {
    kind: 'event_reminder';
    eventId: string;
    url: string;
    joinUrl: string | null;
    todoId: string | null;
    local: true;
  };
}

/** Whether somebody will be there at a certain time. */
const isLive = ({ status, myResponse, allDay }: CalendarEvent) =>
  status !== 'cancelled' && myResponse !== 'declined' && !allDay;

/** "In 10 min" */
export function inWords(minutes: number): string {
  if (minutes <= 0) return 'Now';
  if (minutes < 60) return `In ${minutes} min`;
  if (minutes === 1440) return 'Tomorrow';
  if (minutes % 1440 === 0) return `In ${minutes / 1440} days`;
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
  return rest === 0 ? `In ${hours} h` : `In ${hours} h ${rest} min`;
}

const clockTime = (time: number) => {
  const date = new Date(time);
  return `${date.getHours()}:${String(date.getMinutes()).padStart(2, '0')}`;
};

interface Options {
  horizonMs?: number;
  max?: number;
  /** Writes a time. */
  fmt?: (time: number) => string;
}

export function planReminders(
  events: readonly CalendarEvent[],
  now = Date.now(),
  { horizonMs = REMINDER_HORIZON_MS, max = MAX_LOCAL_REMINDERS, fmt = clockTime }: Options = {},
): PlannedReminder[] {
  const planned = events.filter(isLive).flatMap((event) => {
    const start = Date.parse(event.start);
    return [...new Set(event.reminders ?? [DEFAULT_REMINDER_MIN])]
      .map((minutes) => ({ minutes, at: start - minutes * MIN_MS }))
      .filter(({ at }) => at > now && at <= now + horizonMs)
      .map(({ minutes, at }) => reminder(event, minutes, at, fmt));
  });
  return planned.sort((a, b) => a.at - b.at).slice(0, max);
}

function reminder(
  event: CalendarEvent,
  minutes: number,
  at: number,
  fmt: (time: number) => string,
): PlannedReminder {
  const { id, title, start, end, location } = event;
  const when = `${fmt(Date.parse(start))}–${fmt(Date.parse(end))}`;
  return {
    id: `${REMINDER_PREFIX}${id}:${minutes}:${at}`,
    at,
    title: title || 'Event',
    body: [inWords(minutes), when, location].filter(Boolean).join(' · '),
    data: {
      kind: 'event_reminder',
      eventId: id,
      url: `/app/calendar?event=${encodeURIComponent(id)}`,
      joinUrl: event.conferenceUrl,
      todoId: event.todoId ?? null,
      local: true,
    },
  };
}

/** What to change for the plan to stand. Other notifications are left alone. */
export function diffReminders(scheduledIds: readonly string[], planned: readonly PlannedReminder[]) {
  const existing = new Set(scheduledIds.filter((id) => id.startsWith(REMINDER_PREFIX)));
  const wanted = new Set(planned.map(({ id }) => id));
  return {
    cancel: [...existing].filter((id) => !wanted.has(id)),
    add: planned.filter(({ id }) => !existing.has(id)),
  };
}

/** The one that is on, or the next. */
export function nextEvent(
  events: readonly CalendarEvent[],
  now = Date.now(),
): { event: CalendarEvent; inProgress: boolean } | null {
  const open = events.filter((event) => isLive(event) && Date.parse(event.end) > now);
  const [event] = open.sort((a, b) => Date.parse(a.start) - Date.parse(b.start));
  return event ? { event, inProgress: Date.parse(event.start) <= now } : null;
}

const JOIN_AHEAD_MS = 5 * MIN_MS;

type Call = Pick<CalendarEvent, 'conferenceUrl' | 'start' | 'end'>;

export const canJoin = ({ conferenceUrl, start, end }: Call, now = Date.now()) =>
  !!conferenceUrl && now >= Date.parse(start) - JOIN_AHEAD_MS && now < Date.parse(end);
