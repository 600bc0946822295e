import { fromDayKey } from '@ruvo/client/time/days';

const DAY = { month: 'short', day: 'numeric' } as const;
const FORMS = {
  day: DAY,
  date: { ...DAY, year: 'numeric' },
  time: { ...DAY, hour: 'numeric', minute: '2-digit' },
} as const;

/** A server's time in the reader's words; as it was sent when it can't be read. */
export function dateWords(time: string | number | undefined, form: keyof typeof FORMS): string {
  if (time === undefined || time === '') return '';
  const isDay = typeof time === 'string' && /^\d{4}-\d\d-\d\d$/.test(time);
  const date = new Date(isDay ? fromDayKey(time) : time);
  return Number.isNaN(date.getTime()) ? String(time) : date.toLocaleString(undefined, FORMS[form]);
}
