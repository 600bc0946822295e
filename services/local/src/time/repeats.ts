// When a repeating event happens. All steps go by the clock on the wall.

import { addDays, daysBetween, daysInMonth, startOfWeek } from '@ruvo/client/time/days';

const DAYS = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];
const HOUR_MS = 3_600_000;

type Rule = Map<string, string>;

const readRule = (line: string): Rule =>
  new Map(
    line
      .replace(/^RRULE:/i, '')
      .split(';')
      .map((part) => part.toUpperCase().split('=') as [string, string]),
  );

/** "20300103T090000Z", or a day. */
function readTime(text: string): number {
  // A bare day means its last second, so that UNTIL=20300501 still lets in all of 1 May. Without a
  // "Z", the time is read by the local clock.
  const [, year, month, day, hours = '23', minutes = '59', seconds = '59', zone = ''] =
    /^(\d{4})(\d\d)(\d\d)(?:T(\d\d)(\d\d)(\d\d)(Z?))?$/.exec(text) ?? [];
  return Date.parse(`${year}-${month}-${day}T${hours}:${minutes}:${seconds}${zone}`);
}

/** "MO" is every Monday, "-1FR" the last Friday of the month. */
function isWeekday(time: number, wanted: string): boolean {
  const [, nth, name = ''] = /^([+-]?\d*)([A-Z]{2})$/.exec(wanted.trim()) ?? [];
  const date = new Date(time);
  if (DAYS[date.getDay()] !== name) return false;
  if (!nth) return true;
  // The 15th is in the third week, as 15 / 7 rounds up to 3. From the end, the 29th of 31 days
  // gives 3 / 7, rounded up to 1, so -1.
  const week = Math.ceil(date.getDate() / 7);
  const fromEnd = -Math.ceil((daysInMonth(time) - date.getDate() + 1) / 7);
  return Number(nth) === week || Number(nth) === fromEnd;
}

/** Whether a day belongs to the rule of something that first happened at `first`. */
function isDay(rule: Rule, first: number, time: number): boolean {
  const [begun, date] = [new Date(first), new Date(time)];
  const interval = Number(rule.get('INTERVAL') ?? 1);
  const weekdays = rule.get('BYDAY')?.split(',');
  const monthDays = rule.get('BYMONTHDAY')?.split(',').map(Number);
  const months = rule.get('BYMONTH')?.split(',').map(Number);
  const isEvery = (passed: number) => passed % interval === 0;
  const years = date.getFullYear() - begun.getFullYear();
  // Days may count from the end: on the 31st of 31 days, 31 - 31 - 1 is -1. Without BYMONTHDAY,
  // the day of the first time holds, and months too short for it are passed over.
  const isMonthDay = monthDays
    ? monthDays.some((day) => day === date.getDate() || day === date.getDate() - daysInMonth(time) - 1)
    : date.getDate() === begun.getDate();
  const isOnDay = weekdays?.some((day) => isWeekday(time, day)) ?? isMonthDay;
  if (months && !months.includes(date.getMonth() + 1)) return false;
  switch (rule.get('FREQ')) {
    case 'DAILY':
      return isEvery(daysBetween(first, time)) && (weekdays?.some((day) => isWeekday(time, day)) ?? true);
    case 'WEEKLY': {
      if (weekdays ? !isOnDay : date.getDay() !== begun.getDay()) return false;
      // Counts from week to week, not from `first`: with INTERVAL=2, Monday and Friday of one week
      // are both in or both out.
      return isEvery(daysBetween(startOfWeek(first, 1), startOfWeek(time, 1)) / 7);
    }
    case 'MONTHLY':
      // From November to the next February: 12 + 1 - 10 = 3 months.
      return isEvery(years * 12 + date.getMonth() - begun.getMonth()) && isOnDay;
    case 'YEARLY':
      // Unless BYMONTH names months, only the month of the first time counts.
      return isEvery(years) && (months !== undefined || date.getMonth() === begun.getMonth()) && isOnDay;
    default:
      return false;
  }
}

/** All times from the first one to `until`, in order. */
export function timesOf(lines: readonly string[], first: number, until: number): number[] {
  // A set, so that a time which two lines give stands once. Lines work in their order: an EXDATE
  // takes out what those before it have put in.
  const times = new Set<number>();
  for (const line of lines) {
    const [, kind = '', dates = ''] = /^(RDATE|EXDATE)[^:]*:(.*)$/i.exec(line) ?? [];
    if (kind) {
      for (const time of dates.split(',').map(readTime)) {
        if (kind.toUpperCase() === 'RDATE') times.add(time);
        else times.delete(time);
      }
      continue;
    }
    const rule = readRule(line);
    const last = Math.min(until, readTime(rule.get('UNTIL') ?? '99991231'));
    let left = Number(rule.get('COUNT') ?? Number.POSITIVE_INFINITY);
    const isHourly = rule.get('FREQ') === 'HOURLY';
    // Hours are added as such. Days go by the calendar, so that 9:00 stays 9:00 when clocks
    // change; their INTERVAL is left to isDay.
    const step = (time: number) =>
      isHourly ? time + Number(rule.get('INTERVAL') ?? 1) * HOUR_MS : addDays(time, 1);
    for (let time = first; time <= last && left > 0; time = step(time)) {
      // Days that don't match use up nothing of COUNT, and that may include `first` itself.
      if (!isHourly && !isDay(rule, first, time)) continue;
      times.add(time);
      left--;
    }
  }
  // An RDATE may lie beyond `until` or out of order, and one that couldn't be read is NaN: this
  // filter drops it too.
  return [...times].filter((time) => time <= until).sort((a, b) => a - b);
}
