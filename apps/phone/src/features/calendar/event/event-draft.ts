// An event as the form shows it, and what the server is told of it.

import { eventSpan } from '@ruvo/client/time/day-layout';
import { addMinutes, DAY_MIN, dayAfter, dayKey, diffMin } from '@ruvo/client/time/days';
import { MIN_DURATION } from '@ruvo/client/time/event-drags';
import { isRecurring } from '@ruvo/client/time/event-series';
import type { Calendar, CalendarEvent } from '@ruvo/protocol/time/calendar';
import type { EventInput, EventPatch } from '@ruvo/protocol/time/calendar-bodies';
import { deviceZone } from '#/features/time/device-zone';
import { isEqual } from '#/state/records/begun';

export const REPEATS = [
  { key: 'none', label: 'Never', rule: null },
  { key: 'daily', label: 'Daily', rule: 'RRULE:FREQ=DAILY' },
  { key: 'weekdays', label: 'Weekdays', rule: 'RRULE:FREQ=WEEKLY;BYDAY=MO,TU,WE,TH,FR' },
  { key: 'weekly', label: 'Weekly', rule: 'RRULE:FREQ=WEEKLY' },
  { key: 'monthly', label: 'Monthly', rule: 'RRULE:FREQ=MONTHLY' },
] as const;

type Repeat = (typeof REPEATS)[number]['key'] | 'custom';

export interface EventDraft {
  /** Of the event that it changes; null for a new one. */
  id: string | null;
  title: string;
  start: number;
  durMin: number;
  allDay: boolean;
  calendarId: string | null;
  repeat: Repeat;
  /** Minutes before the start. Null for the default, empty for none. */
  reminders: number[] | null;
  location: string;
  notes: string;
  /** By whose clocks it repeats, if that is settled. */
  tz?: string;
  /** What the form doesn't show of a new event. */
  more?: Pick<EventInput, 'recurrence' | 'todoId'>;
}

/** What is known of an event that isn't there yet. */
export interface NewEvent {
  kind: 'new';
  start: number;
  end: number;
  title?: string;
  /** As the server has read it out of a line, or as it was refused before. */
  draft?: Partial<EventInput>;
}

/** What the sheet is about. */
export type EventTarget = NewEvent | { kind: 'event'; event: CalendarEvent };

export const isWritable = ({ access }: Calendar) => access === 'owner' || access === 'writer';

export function draftOf(target: EventTarget, calendars: readonly Calendar[]): EventDraft {
  if (target.kind === 'event') {
    const { event } = target;
    const { start, end } = eventSpan(event);
    const { id, title, allDay, calendarId, reminders, tz } = event;
    // However short it is, it stays so when it is moved.
    const times = { start, durMin: diffMin(start, end) };
    const zone = tz ? { tz } : {};
    const draft = { id, title, ...times, allDay, calendarId, reminders, ...wordsOf(event), ...zone };
    // One of a row needn't say by which rule it repeats.
    return isRecurring(event) && draft.repeat === 'none' ? { ...draft, repeat: 'custom' } : draft;
  }
  const { start, end, draft = {}, title = draft.title ?? '' } = target;
  const calendar = calendars.find(({ isDefault }) => isDefault) ?? calendars.find(isWritable);
  const { recurrence, todoId, tz } = draft;
  return {
    id: null,
    title,
    start,
    durMin: Math.max(MIN_DURATION, diffMin(start, end)),
    allDay: draft.allDay ?? false,
    calendarId: draft.calendarId ?? calendar?.id ?? null,
    reminders: draft.reminders ?? null,
    ...wordsOf(draft),
    ...(tz && { tz }),
    ...((recurrence || todoId) && { more: { recurrence, todoId } }),
  };
}

const wordsOf = ({
  recurrence,
  location,
  notes,
}: Pick<Partial<EventInput>, 'recurrence' | 'location' | 'notes'>) => ({
  repeat: repeatOf(recurrence),
  location: location ?? '',
  notes: notes ?? '',
});

function repeatOf(lines: EventInput['recurrence']): Repeat {
  if (!lines?.length) return 'none';
  return REPEATS.find(({ rule }) => rule === lines[0])?.key ?? 'custom';
}

/** The time at which it ends. Days end at midnight, however many hours they have. */
export const endOf = ({ start, durMin, allDay }: EventDraft) =>
  allDay ? dayAfter(start, Math.max(1, Math.round(durMin / DAY_MIN))) : addMinutes(start, durMin);

function timesOf(draft: EventDraft) {
  const { start, allDay } = draft;
  const end = endOf(draft);
  return {
    start: new Date(start).toISOString(),
    end: new Date(end).toISOString(),
    ...(allDay && { startDate: dayKey(start), endDate: dayKey(end) }),
  };
}

const textIn = (text: string) => text.trim() || null;

const ruleOf = (repeat: Repeat) => {
  const rule = REPEATS.find(({ key }) => key === repeat)?.rule;
  return rule ? [rule] : null;
};

/** Elsewhere, eight in the evening is on another day: so it says by whose clocks it repeats. Whole days need none. */
const repeating = ({ allDay, tz = deviceZone() }: EventDraft, recurrence: EventInput['recurrence']) => ({
  recurrence,
  ...(recurrence?.length && !allDay && tz && { tz }),
});

/** The new event. A rule that the form can't show is the one that came with it. */
export function inputOf(draft: EventDraft): EventInput {
  const { title, allDay, calendarId, repeat, reminders, location, notes, more } = draft;
  return {
    title: title.trim(),
    ...timesOf(draft),
    ...(allDay && { allDay }),
    ...(calendarId && { calendarId }),
    location: textIn(location),
    notes: textIn(notes),
    reminders,
    ...repeating(draft, repeat === 'custom' ? more?.recurrence : ruleOf(repeat)),
    ...(more?.todoId && { todoId: more.todoId }),
  };
}

/** What was edited since the form was filled, and nothing else: another device may have changed the rest. */
export function patchOf(draft: EventDraft, filled: EventDraft): EventPatch {
  const has = (name: keyof EventDraft) => !isEqual(draft[name], filled[name]);
  const { title, calendarId, repeat, reminders, location, notes } = draft;
  return {
    ...(title.trim() !== filled.title.trim() && { title: title.trim() }),
    ...((has('start') || has('durMin')) && timesOf(draft)),
    ...(has('calendarId') && calendarId && { calendarId }),
    ...(textIn(location) !== textIn(filled.location) && { location: textIn(location) }),
    ...(textIn(notes) !== textIn(filled.notes) && { notes: textIn(notes) }),
    ...(has('reminders') && { reminders }),
    ...(has('repeat') && repeat !== 'custom' && repeating(draft, ruleOf(repeat))),
  };
}

export const isEmptyPatch = (patch: EventPatch) => Object.keys(patch).length === 0;
