// Steps through the calendar by the wall clock: a day begins at midnight, however many hours it has. Times are epoch
// milliseconds.

export type Time = number | Date;

export const MIN = 60_000;
export const DAY_MIN = 1440;

const two = (value: number) => String(value).padStart(2, '0');

/** The same time of day, so many days later. */
export function addDays(time: Time, days: number): number {
  const date = new Date(time);
  return date.setDate(date.getDate() + days);
}

export const addMinutes = (time: Time, minutes: number) => Number(time) + minutes * MIN;

export const startOfDay = (time: Time) => new Date(time).setHours(0, 0, 0, 0);

/** When the day begins that is so many days later. Where clocks go forward at midnight, that isn't at midnight. */
export const dayAfter = (time: Time, days = 1) => startOfDay(addDays(time, days));

/** By the calendar: from one evening to the next morning it is one. */
export const daysBetween = (a: Time, b: Time) =>
  Math.round((startOfDay(b) - startOfDay(a)) / (DAY_MIN * MIN));

export const daysInMonth = (time: Time) => {
  const date = new Date(time);
  return new Date(date.getFullYear(), date.getMonth() + 1, 0).getDate();
};

/** The same day of a later month, or its last one. */
export function addMonths(time: Time, months: number): number {
  const date = new Date(time);
  const day = date.getDate();
  date.setDate(1);
  date.setMonth(date.getMonth() + months);
  return date.setDate(Math.min(day, daysInMonth(date)));
}

/** `weekStart` is 0 for Sunday. */
export const startOfWeek = (time: Time, weekStart: number) =>
  startOfDay(addDays(time, -((new Date(time).getDay() - weekStart + 7) % 7)));

export const startOfMonth = (time: Time) => startOfDay(addDays(time, 1 - new Date(time).getDate()));

/** "YYYY-MM-DD" */
export function dayKey(time: Time): string {
  const date = new Date(time);
  return `${String(date.getFullYear()).padStart(4, '0')}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}

export function fromDayKey(key: string): number {
  const [year = 0, month = 1, day = 1] = key.split('-').map(Number);
  const date = new Date(2000, 0, 1);
  date.setFullYear(year, month - 1, day);
  return date.getTime();
}

export const isSameDay = (a: Time, b: Time) => dayKey(a) === dayKey(b);

/** By the clock, with its seconds as a fraction. */
export function minutesOfDay(time: Time): number {
  const date = new Date(time);
  return date.getHours() * 60 + date.getMinutes() + date.getSeconds() / 60;
}

/** The time when the clock shows so many minutes after midnight. */
export const atMinutes = (day: Time, minutes: number) =>
  new Date(startOfDay(day)).setHours(0, Math.round(minutes), 0, 0);

export const diffMin = (a: Time, b: Time) => Math.round((Number(b) - Number(a)) / MIN);

/** The minutes of "9:05"; the fallback for what is no such text. */
export function hmToMin(text: string | null | undefined, fallback: number): number {
  const [, hours, minutes] = /^(\d{1,2}):(\d\d)$/.exec(text ?? '') ?? [];
  return hours && minutes ? Number(hours) * 60 + Number(minutes) : fallback;
}
