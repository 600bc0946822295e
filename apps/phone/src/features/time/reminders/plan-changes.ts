// What to change about the planned reminders, so that they are those of the calendar.

import {
  diffReminders,
  type PlannedReminder,
  planReminders,
  REMINDER_PREFIX,
} from '@ruvo/client/time/event-reminders';
import { fmtTime } from '@ruvo/client/time/time-formats';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { recordOf } from '@ruvo/protocol/values/json-record';
import type { Status } from '#/features/time/calendar-status';
import { tr } from '#/i18n/lookup';
import type { Notice } from '#/platform/notice';
import { withLead } from './reminder-words';

const MIN_MS = 60_000;

/** The event that a reminder's id tells of. */
export function remindedEvent(reminderId: string): { id: string; start: number } | null {
  const [, id, lead, at] = /^evrem:(.+):(\d+):(\d+)$/.exec(reminderId) ?? [];
  return id ? { id, start: Number(at) + Number(lead) * MIN_MS } : null;
}

/** What the phone knows of the calendar. It doesn't hold all events. */
export interface Known extends Pick<Status, 'calendars' | 'settings'> {
  events: readonly CalendarEvent[];
  /** Whoever has muted the phone gets none. */
  isMuted: boolean;
  /** Whether it knows what has become of the one that began then. */
  knows: (id: string, start: number) => boolean;
}

interface Changes {
  cancel: string[];
  add: PlannedReminder[];
}

export function planChanges(calendar: Known, scheduled: readonly Notice[], now: number): Changes {
  const own = scheduled.filter(({ id }) => id.startsWith(REMINDER_PREFIX));
  if (calendar.isMuted || !calendar.settings.eventReminderPush)
    return { cancel: own.map(({ id }) => id), add: [] };

  const hidden = new Set(calendar.calendars.filter(({ visible }) => !visible).map(({ id }) => id));
  const events = calendar.events
    .filter(({ calendarId }) => !hidden.has(calendarId))
    .map((event) => (event.title ? event : { ...event, title: tr('Event') }));
  const planned = planReminders(events, now, { fmt: fmtTime }).map(inOwnWords);
  const wanted = new Map(planned.map((reminder) => [reminder.id, reminder]));
  // One that says something else by now is planned anew, in the place of the first.
  const kept = own.filter((notice) => {
    const reminder = wanted.get(notice.id);
    return !reminder || saysSame(notice, reminder);
  });
  const { cancel, add } = diffReminders(
    kept.map(({ id }) => id),
    planned,
  );
  const isKnown = (id: string) => {
    const event = remindedEvent(id);
    return !event || calendar.knows(event.id, event.start);
  };
  return { cancel: cancel.filter(isKnown), add };
}

const inOwnWords = (reminder: PlannedReminder): PlannedReminder => {
  const { start = reminder.at } = remindedEvent(reminder.id) ?? {};
  return { ...reminder, body: withLead(reminder.body, (start - reminder.at) / MIN_MS) };
};

/** Also the hours that it names change, when the phone comes to another time zone. */
const saysSame = ({ title, body, data }: Notice, reminder: PlannedReminder) =>
  title === reminder.title &&
  body === reminder.body &&
  (recordOf(data).joinUrl ?? null) === reminder.data.joinUrl &&
  (recordOf(data).todoId ?? null) === reminder.data.todoId;
