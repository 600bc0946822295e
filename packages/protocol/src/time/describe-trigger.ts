// Says in plain English when an automation fires. The service puts it on every automation.

import type { Trigger } from './triggers';

/**
 * Sunday comes first because cron counts weekdays from 0 for Sunday.
 */
const DAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

/**
 * Takes the largest unit that divides the minutes evenly: 1440 gives "Every day", 120 gives "Every
 * 2 hours", and 90 stays "Every 90 minutes" because it isn't a whole number of hours.
 */
function interval(minutes: number): string {
  const [size, unit] =
    minutes % 1440 === 0 ? [1440, 'day'] : minutes % 60 === 0 ? [60, 'hour'] : [1, 'minute'];
  const count = minutes / size;
  return count === 1 && size > 1 ? `Every ${unit}` : `Every ${count} ${unit}s`;
}

/**
 * Hours 0 and 12 both leave 0 after `% 12`, which has to be shown as 12. So 0:00 is "12 am", 12:00
 * is "12 pm" and 13:05 is "1:05 pm".
 */
function clock(hour: number, minute: number): string {
  const shown = minute === 0 ? hour % 12 || 12 : `${hour % 12 || 12}:${String(minute).padStart(2, '0')}`;
  return `${shown} ${hour >= 12 ? 'pm' : 'am'}`;
}

/**
 * Puts common patterns into words and shows the expression itself for the rest, so an unusual one
 * is never described wrongly by a guess. "0 9 * * 1-5" becomes "Weekdays at 9 am".
 */
export function describeCron(text: string): string {
  const fields = text.trim().split(/\s+/);
  const [minute = '', hour = '', day = '', month = '', weekday = ''] = fields;
  if (fields.length !== 5) return text;
  const days = month === '*' ? daysOf(day, weekday) : null;
  // Only a single minute and a single hour make one time of day. Lists, ranges and steps fall
  // through to the checks below.
  if (days && /^\d+$/.test(minute) && /^\d+$/.test(hour))
    return `${days} at ${clock(Number(hour), Number(minute))}`;
  const step = /^\*\/(\d+)$/.exec(minute)?.[1];
  const isHourly = [hour, day, month, weekday].every((field) => field === '*');
  if (isHourly && step) return interval(Number(step));
  return isHourly && minute === '0' ? 'Every hour' : `Cron ${text}`;
}

/**
 * Null means that there are no simple words for the days, and describeCron then falls back. That
 * includes a day of the month combined with a weekday.
 */
function daysOf(day: string, weekday: string): string | null {
  if (weekday === '*') {
    if (day === '*') return 'Every day';
    return /^\d+$/.test(day) ? `Monthly on day ${day}` : null;
  }
  if (day !== '*') return null;
  if (weekday === '1-5' || weekday === 'mon-fri') return 'Weekdays';
  if (['0,6', '6,0', 'sat,sun'].includes(weekday)) return 'Weekends';
  // Single digits with commas only. Other ranges and names end here, which also keeps anything
  // that isn't a number away from the lookup below.
  if (!/^\d(?:,\d)*$/.test(weekday)) return null;
  // The remainder turns 7, cron's second number for Sunday, into 0. "1,3" gives "Every Monday,
  // Wednesday".
  return `Every ${weekday
    .split(',')
    .map((digit) => DAYS[Number(digit) % 7])
    .join(', ')}`;
}

/**
 * There is no default case on purpose of the types: with strict checks, a new trigger type without
 * a case here fails to compile, since the function must return a string.
 */
export function describeTrigger(trigger: Trigger): string {
  switch (trigger.type) {
    case 'at':
      return `Once at ${trigger.at}`;
    case 'every':
      return interval(trigger.minutes);
    case 'cron':
      return describeCron(trigger.cron);
    case 'rrule':
      return `Repeats (${trigger.rrule.replace(/^RRULE:/, '')})`;
    case 'calendar_relative':
      return describeRelative(trigger);
    case 'calendar_change':
      return `When an event is ${trigger.on.join(' or ')}`;
    case 'email': {
      const from = trigger.from ? ` from ${trigger.from}` : '';
      return `When an email arrives${from}${trigger.subjectContains ? ` about “${trigger.subjectContains}”` : ''}`;
    }
    case 'todo':
      return `When a todo is ${trigger.on}`;
    case 'web_change':
      return describeWebChange(trigger);
    case 'webhook':
      return 'When the webhook is called';
    case 'connection_event':
      return `When ${trigger.connection} sends ${trigger.event}`;
    case 'location':
      return `When you ${trigger.on} ${trigger.place.name}`;
    case 'device':
      return `When a device goes ${trigger.on}`;
    case 'smart':
      return `When ${trigger.condition.replace(/\.$/, '')}`;
  }
}

/**
 * Picks one member of the union by its `type`, so a helper sees just the fields of its own
 * trigger.
 */
type Of<Type extends Trigger['type']> = Extract<Trigger, { type: Type }>;

/**
 * The sign of the offset chooses the word and the amount is shown without it: -30 gives "30 min
 * before each event", 120 gives "2 h after each event". A title filter takes the place of the one
 * for outside guests, so with both set only the title is mentioned.
 */
function describeRelative({ offsetMin, anchor, filter }: Of<'calendar_relative'>) {
  const minutes = Math.abs(offsetMin);
  const amount = minutes >= 60 && minutes % 60 === 0 ? `${minutes / 60} h` : `${minutes} min`;
  const meetings = filter.externalAttendees ? 'meetings with outside guests' : 'each event';
  const subject = filter.titleContains ? `“${filter.titleContains}” events` : meetings;
  return `${amount} ${offsetMin < 0 ? 'before' : 'after'} ${subject}${anchor === 'end' ? ' ends' : ''}`;
}

/**
 * `new URL` throws on anything but an absolute address, so the trigger must have been checked
 * before.
 */
function describeWebChange({ url, contains, priceBelow }: Of<'web_change'>) {
  const { host } = new URL(url);
  // Compared with undefined, so that a price of 0 still counts. A price goes before `contains`
  // when both are set.
  if (priceBelow !== undefined) return `When the price at ${host} drops below ${priceBelow}`;
  return contains ? `When ${host} shows “${contains}”` : `When ${host} changes`;
}
