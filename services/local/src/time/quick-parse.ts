// Reads one line as an assistant would: "Lunch with Ana tomorrow at one".

import { addDays, addMinutes, atMinutes, dayKey, startOfDay } from '@ruvo/client/time/days';
import type { QuickParseResult } from '@ruvo/client/time/time-api';

const DAYS = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];
const HOURS = 'one two three four five six seven eight nine ten eleven twelve'.split(' ');
/** In full, or as "Fri". */
const DAY = DAYS.map((day) => `${day.slice(0, 3)}(?:${day.slice(3)})?`).join('|');

const EVERY = new RegExp(`\\b(?:every|each) (day|weekday|week|month|year|${DAY})\\b`, 'i');
const ON_DAY = new RegExp(`\\b(?:on |this |next )?(today|tonight|tomorrow|${DAY})\\b`, 'i');
const ALL_DAY = /\ball day\b/i;
/**
 * A number, "a", "an" or "half an", and then the unit. minutesIn turns both into minutes.
 */
const LASTS = /\bfor (\d+|an?|half an) ?(h|hours?|min|minutes?)\b/i;
const CLOCK = `(\\d{1,2}|${HOURS.join('|')}|noon|midnight)(?::(\\d\\d))? ?(am|pm)?`;
const AT_TIME = new RegExp(`\\bat ${CLOCK}\\b`, 'i');
/**
 * Two forms with groups of their own: 1 to 3 for "7pm", 4 and 5 for "19:30".
 */
const BARE_TIME = /\b(\d{1,2})(?::(\d\d))? ?(am|pm)\b|\b(\d{1,2}):(\d\d)\b/i;

const DEFAULT_MIN = 30;

/** Takes what a pattern finds out of the line. */
function take(line: { text: string }, pattern: RegExp): RegExpExecArray | null {
  // What is found leaves the line, so later patterns can't read it again, and what is left in the
  // end is the title.
  const found = pattern.exec(line.text);
  if (found) line.text = line.text.replace(found[0], ' ');
  return found;
}

/**
 * "Fri" becomes "friday", words such as "tomorrow" stay as they are, and nothing gives an empty
 * string.
 */
const inFull = (name = '') =>
  DAYS.find((day) => name && day.startsWith(name.toLowerCase())) ?? name.toLowerCase();

/** Without "am" or "pm", people mean the hours in which they are awake. */
function minuteOfDay(hour: string, minutes = '0', half?: string): number {
  const word = hour.toLowerCase();
  // indexOf gives -1 for digits, which makes 0 and so falls through to Number.
  const number = { noon: 12, midnight: 24 }[word] ?? (HOURS.indexOf(word) + 1 || Number(word));
  // "one" is 1, below 8, and so 13:00; "9" stays in the morning; "noon" is 12 and stays 12:00.
  const isLater = half ? half.toLowerCase() === 'pm' : number < 8 || number === 12;
  // Midnight, as 24, becomes 0: the start of the named day, not its end. "12 am" gives 0 too.
  return (number > 12 ? number % 24 : (number % 12) + (isLater ? 12 : 0)) * 60 + Number(minutes);
}

function dayAfter(now: number, name: string): number {
  const weekday = DAYS.indexOf(name);
  if (weekday < 0) return addDays(startOfDay(now), name === 'tomorrow' ? 1 : 0);
  // A weekday is never today: "Friday", said on a Friday, gives 0 and so 7 days.
  return addDays(startOfDay(now), (weekday - new Date(now).getDay() + 7) % 7 || 7);
}

function ruleOf(every: string): string {
  const weekday = DAYS.indexOf(every);
  if (weekday >= 0) return `RRULE:FREQ=WEEKLY;BYDAY=${every.slice(0, 2).toUpperCase()}`;
  if (every === 'weekday') return 'RRULE:FREQ=WEEKLY;BYDAY=MO,TU,WE,TH,FR';
  return `RRULE:FREQ=${{ day: 'DAILY', week: 'WEEKLY', month: 'MONTHLY' }[every] ?? 'YEARLY'}`;
}

export function readLine(text: string, now: number): QuickParseResult {
  const line = { text };
  // Must come before ON_DAY, which would take the "Friday" out of "every Friday" and leave "every"
  // in the title.
  const every = inFull(take(line, EVERY)?.[1]);
  const length = take(line, LASTS);
  const isWhole = take(line, ALL_DAY) !== null;
  const at = take(line, AT_TIME) ?? take(line, BARE_TIME);
  const named = inFull(take(line, ON_DAY)?.[1]);
  // If the patterns took everything, the whole line serves as the title.
  const title = line.text.replace(/\s+/g, ' ').trim() || text;
  // "Every Monday" also says when to begin; "every day" doesn't, and begins today.
  const day = named || (DAYS.includes(every) ? every : undefined);
  if (isWhole) {
    // An event of one day ends on the day after.
    const [startDate, endDate] = [0, 1].map((more) => dayKey(addDays(dayAfter(now, day ?? 'today'), more)));
    return { kind: 'event', event: { title, allDay: true, startDate, endDate } };
  }
  if (!at) {
    const dueDate = day && dayKey(dayAfter(now, day));
    return { kind: 'todo', todo: { title, ...(dueDate && { dueDate }) } };
  }
  // Without a first group it was the form "19:30", whose hour is in group 4.
  const [hour = '12', minutes, half] = at[1] ? at.slice(1) : at.slice(4);
  const start = atMinutes(dayAfter(now, day ?? 'today'), minuteOfDay(hour, minutes, half));
  return {
    kind: 'event',
    event: {
      title,
      start: new Date(start).toISOString(),
      end: new Date(addMinutes(start, length ? minutesIn(length) : DEFAULT_MIN)).toISOString(),
      ...(every && { recurrence: [ruleOf(every)] }),
    },
  };
}

function minutesIn([, count = '', unit = '']: RegExpExecArray): number {
  // "a" and "an" are no numbers and count as 1; "half an hour" is 0.5 times 60, so 30.
  const number = count.startsWith('half') ? 0.5 : Number(count) || 1;
  return number * (unit.startsWith('h') ? 60 : 1);
}
