// What the assistant's time tools bring back, and what comes next at a glance.

import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import type { Todo } from '@ruvo/protocol/time/todos';
import { isPlainRecord, type JsonRecord } from '@ruvo/protocol/values/json-record';
import { REMINDER_HORIZON_MS } from './event-reminders';

export const isTimeTool = (tool: string) => /^(?:calendar|todo|automation)_/.test(tool);
/**
 * The type of `kind` and the check in `timeCardOf` both come from this list, so a new kind is
 * added here once.
 */
const CARD_KINDS = [
  'event',
  'events',
  'find_time',
  'todo',
  'todos',
  'plan_day',
  'automation',
  'automations',
] as const;

/**
 * Fields other than `kind` are unchecked and have to be tested before use.
 */
export interface TimeCard extends JsonRecord {
  kind: (typeof CARD_KINDS)[number];
}

export function timeCardOf(tool: string, result: unknown): TimeCard | null {
  // A foreign tool or a result that is no record ends as null here, like a missing card.
  const card = isTimeTool(tool) && isPlainRecord(result) ? result.card : null;
  if (!isPlainRecord(card)) return null;
  const kind = CARD_KINDS.find((one) => one === card.kind);
  return kind ? { ...card, kind } : null;
}

/** Whether the last open todo of the day is being done. */
export const lastOneDone = (open: readonly { id: string }[], todoId: string) =>
  open.length > 0 && open.every(({ id }) => id === todoId);

export function timeSnapshot(events: readonly CalendarEvent[], todos: readonly Todo[], now = Date.now()) {
  // Events under way stay until they end. A date that can't be parsed gives NaN, fails the
  // comparison and drops its event.
  const coming = events
    .filter(({ status, myResponse }) => status !== 'cancelled' && myResponse !== 'declined')
    .filter(({ start, end }) => Date.parse(end) > now && Date.parse(start) < now + REMINDER_HORIZON_MS)
    .sort((a, b) => Date.parse(a.start) - Date.parse(b.start));
  // Higher priority comes first. Ties follow `sortKey` character by character, as `keyBetween`
  // compares keys; a locale's order could differ.
  const open = todos
    .filter(({ doneAt }) => !doneAt)
    .sort((a, b) => b.priority - a.priority || (a.sortKey < b.sortKey ? -1 : Number(a.sortKey > b.sortKey)));
  return {
    v: 1,
    updatedAt: new Date(now).toISOString(),
    signedIn: true,
    events: coming.slice(0, 6).map(({ id, title, start, end, allDay, location, conferenceUrl, color }) => ({
      id,
      title,
      start,
      end,
      allDay,
      location,
      joinUrl: /^https:\/\//i.test(conferenceUrl ?? '') ? conferenceUrl : null,
      color,
    })),
    todos: open
      .slice(0, 8)
      .map(({ id, title, dueAt, priority }) => ({ id, title, dueAt, priority, done: false })),
    openTodos: open.length,
  };
}
