// How long ago something was, or how long it lasts still, in few words. An unreadable time gives an empty text.

import { fill } from '@ruvo/protocol/values/fill';

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const WEEK = 7 * DAY;

export function ago(time: string | null | undefined, now = Date.now(), say = fill): string {
  const then = Date.parse(time ?? '');
  if (Number.isNaN(then)) return '';
  const age = Math.max(0, (now - then) / 1000);
  if (age < MINUTE) return say('just now', {});
  if (age < HOUR) return say('{n}m ago', { n: Math.floor(age / MINUTE) });
  if (age < DAY) return say('{n}h ago', { n: Math.floor(age / HOUR) });
  if (age < WEEK) return say('{n}d ago', { n: Math.floor(age / DAY) });
  // Without words of the reader's language, all of it is English.
  const language = say === fill ? 'en-US' : undefined;
  return new Date(then).toLocaleDateString(language, { month: 'short', day: 'numeric' });
}

export function until(time: string | null | undefined, now = Date.now(), say = fill): string {
  const left = (Date.parse(time ?? '') - now) / 1000;
  if (!(left > 0)) return '';
  if (left < MINUTE) return say('soon', {});
  if (left < HOUR) return say('in {n}m', { n: Math.floor(left / MINUTE) });
  if (left < DAY) return say('in {n}h', { n: Math.floor(left / HOUR) });
  return say('in {n}d', { n: Math.floor(left / DAY) });
}
