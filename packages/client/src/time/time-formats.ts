// Times and dates in a language's own form. Without a language it is the device's. Formatters are slow to make and are
// kept, each for the time zone in which it was made: the device may come to another one while the app runs.

import { capitalized } from '@ruvo/protocol/values/capitalized';
import type { CalendarView } from './calendar-views';
import { addDays, addMonths, DAY_MIN, daysBetween, isSameDay, MIN, startOfMonth, type Time } from './days';

const formatters = new Map<string, Intl.DateTimeFormat>();

function formatter(locale: string | undefined, options: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
  const key = `${locale ?? ''}|${zoneKey()}|${JSON.stringify(options)}`;
  const known = formatters.get(key);
  if (known) return known;
  const made = new Intl.DateTimeFormat(locale, options);
  formatters.set(key, made);
  return made;
}

/** Zones that have the same time now may differ in summer or in winter. */
function zoneKey(): string {
  const now = new Date();
  const year = now.getFullYear();
  return [now, new Date(year, 0), new Date(year, 6)].map((time) => time.getTimezoneOffset()).join();
}

const form = (options: Intl.DateTimeFormatOptions) => (time: Time, locale?: string) =>
  formatter(locale, options).format(time);

const TIME = { hour: 'numeric', minute: '2-digit' } as const;
const SHORT_DAY = { month: 'short', day: 'numeric' } as const;

export const fmtTime = form(TIME);
export const fmtHour = form({ hour: 'numeric' });
export const fmtMonthYear = form({ month: 'long', year: 'numeric' });
export const fmtMonthShort = form({ month: 'short' });
export const fmtLongDay = form({ weekday: 'long', month: 'long', day: 'numeric' });
export const fmtDate = form({ month: 'long', day: 'numeric' });
export const fmtShortDate = form(SHORT_DAY);
export const fmtShortDay = form({ weekday: 'short', ...SHORT_DAY });
export const fmtDateTime = form({ weekday: 'short', ...SHORT_DAY, ...TIME });

/** With the year, unless that is this one. */
export const fmtDatedDay = (
  time: Time,
  now: number,
  width: 'short' | 'long' = 'long',
  locale?: string,
): string =>
  formatter(locale, { weekday: width, month: width, day: 'numeric', ...yearOf(now, time) }).format(time);

export const fmtDatedTime = (time: Time, now: number, locale?: string): string =>
  formatter(locale, { weekday: 'short', ...SHORT_DAY, ...yearOf(now, time), ...TIME }).format(time);

/** What names the year, where any of the days lies in another one than `now`. */
function yearOf(now: number, ...days: Time[]): { year?: 'numeric' } {
  const thisYear = new Date(now).getFullYear();
  return days.every((day) => new Date(day).getFullYear() === thisYear) ? {} : { year: 'numeric' };
}

/** The number alone: Chinese, Japanese and Korean would add a word, for which a month's grid has no room. */
export function fmtDayNum(time: Time, locale?: string): string {
  const text = formatter(locale, { day: 'numeric' }).format(time);
  return /\p{Nd}+/u.exec(text)?.[0] ?? text;
}

export const fmtWeekday = (time: Time, locale?: string, weekday: 'narrow' | 'short' | 'long' = 'short') =>
  formatter(locale, { weekday }).format(time);

/** Past midnight, languages would write out both dates. A night needs none, and what lasts longer only that of its end. */
export function fmtTimeRange(a: Time, b: Time, locale?: string): string {
  if (isSameDay(a, b)) return inRange(a, b, formatter(locale, TIME));
  const isNight = Number(b) < addDays(a, 1);
  return `${fmtTime(a, locale)} – ${formatter(locale, isNight ? TIME : { ...SHORT_DAY, ...TIME }).format(b)}`;
}

/** Whole days, up to the midnight after the last one. With `now`, in another year than that they name theirs. */
export function fmtDays(from: Time, to: Time, locale?: string, now = Number(from)): string {
  const last = Number(to) - 1;
  if (isSameDay(from, last)) return fmtDatedDay(from, now, 'long', locale);
  return inRange(
    from,
    last,
    formatter(locale, { weekday: 'short', ...SHORT_DAY, ...yearOf(now, from, last) }),
  );
}

/** The phone's engine may not know how a language writes ranges. */
function inRange(a: Time, b: Time, dates: Intl.DateTimeFormat): string {
  if (typeof dates.formatRange === 'function') return dates.formatRange(a, b);
  return `${dates.format(a)} – ${dates.format(b)}`;
}

/** What stands above a view. A short title leaves out the year while it is this one. */
export const viewTitle = (...of: Parameters<typeof titleOf>): string => capitalized(titleOf(...of));

function titleOf(
  view: CalendarView,
  days: readonly number[],
  locale?: string,
  compact = false,
  now = Date.now(),
): string {
  const [first = now, last = first] = [days[0], days.at(-1)];
  const year: { year?: 'numeric' } = compact ? yearOf(now, first, last) : { year: 'numeric' };
  if (view === 'day') {
    return compact
      ? formatter(locale, { weekday: 'short', ...SHORT_DAY, ...year }).format(first)
      : fmtLongDay(first, locale);
  }
  if (view === 'month') {
    // The grid begins in the month before; its sixteenth day never lies there.
    const begin = startOfMonth(days[15] ?? first);
    const end = addDays(addMonths(begin, 1), -1);
    const [from, to] = [begin, end].map((day) => formatter(locale, { month: 'long' }).format(day));
    if (from === to) return formatter(locale, { month: 'long', ...year }).format(end);
    // The reader's calendar has other months than the grid: "Dey – Bahman".
    return `${from} – ${to}${year.year ? ` ${formatter(locale, year).format(end)}` : ''}`;
  }
  return inRange(first, last, formatter(locale, { ...SHORT_DAY, ...year }));
}

export function zoneLabel(locale?: string, now = Date.now()): { iana: string; short: string } {
  const iana = formatter(undefined, {}).resolvedOptions().timeZone || 'UTC';
  try {
    const parts = formatter(locale, { timeZoneName: 'short' }).formatToParts(now);
    return { iana, short: parts.find(({ type }) => type === 'timeZoneName')?.value ?? iana };
  } catch {
    return { iana, short: iana };
  }
}

const NAMES = { minute: 'min', hour: 'h', day: 'days' } as const;
export type AgeUnit = keyof typeof NAMES;

/** What is more than a day away is counted as people do: after tonight comes tomorrow. */
function distance(time: Time, now: Time): [value: number, unit: AgeUnit] {
  const minutes = (Number(time) - Number(now)) / MIN;
  const days = Math.abs(minutes) < DAY_MIN ? 0 : daysBetween(now, time);
  if (days !== 0) return [days, 'day'];
  return Math.abs(minutes) < 60 ? [Math.round(minutes) || 0, 'minute'] : [Math.round(minutes / 60), 'hour'];
}

function inEnglish(value: number, unit: AgeUnit): string {
  if (value === 0) return 'now';
  const count = Math.abs(value);
  const words = `${count} ${unit === 'day' && count === 1 ? 'day' : NAMES[unit]}`;
  return value > 0 ? `in ${words}` : `${words} ago`;
}

/** "in 2 hr.", "tomorrow". A phone's engine has no words for that: there, `say` finds them. */
export function relativeFromNow(
  time: Time,
  now: Time = Date.now(),
  locale?: string,
  say = inEnglish,
): string {
  const [value, unit] = distance(time, now);
  try {
    const words = new Intl.RelativeTimeFormat(locale, { numeric: 'auto', style: 'short' });
    return words.format(value, value === 0 ? 'second' : unit);
  } catch {
    return say(value, unit);
  }
}
