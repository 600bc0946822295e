/*
 * Puts a due time into words by comparing it with the connection's server time, unless the caller
 * passes a now of its own.
 */
import { daysBetween } from '@ruvo/client/time/days';
import { fmtShortDate, fmtShortDay } from '@ruvo/client/time/time-formats';
import { tr, trf } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';

/** What is handed in now is late. */
export const isOverdue = (dueAt: string | null, now = ostrel.serverTime.now()) =>
  dueAt !== null && Date.parse(dueAt) < now;

/** When work has to be handed in, in the reader's language. */
export function dueLabel(dueAt: string | null | undefined, now = ostrel.serverTime.now()): string {
  // Null and undefined end as NaN, just as unreadable text does.
  const time = Date.parse(dueAt ?? '');
  if (Number.isNaN(time)) return tr('No due date');
  // Has to come before the days are counted: at 8:00, work due at 7:00 the same day is overdue,
  // not due today.
  if (time < now) return trf('Overdue · {date}', { date: fmtShortDate(time) });
  const days = daysBetween(now, time);
  if (days === 0) return tr('Due today');
  if (days === 1) return tr('Due tomorrow');
  // From 7 days on the weekday would be the same as today's or a later week's, so the date stands
  // alone.
  return trf('Due {date}', { date: days < 7 ? fmtShortDay(time) : fmtShortDate(time) });
}

export const shortDate = (time: string | number): string => fmtShortDay(new Date(time).getTime());
