// How long ago something was, in the reader's words. An unreadable time gives an empty text.

import { fmtDate, fmtShortDate } from '@ruvo/client/time/time-formats';
import { toMs } from '@ruvo/client/time-values';
import { tr, trf, trn } from './lookup';

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const WEEK = 7 * DAY;

/**
 * Each entry is a function because the tables below are built once at load: the words are looked
 * up at each call, and so follow a change of language.
 */
interface Wording {
  now: () => string;
  minutes: (n: number) => string;
  hours: (n: number) => string;
  days: (n: number) => string;
  date: (time: number) => string;
}

function inWords(words: Wording, time: unknown, now: number): string {
  const ms = toMs(time);
  // Zero counts as unreadable too, so the epoch itself gives an empty text.
  if (!ms) return '';
  const age = (now - ms) / 1000;
  // A time in the future has a negative age and also lands here: -30 s reads as "now".
  if (age < MINUTE) return words.now();
  // Rounding down keeps a unit from reaching the next one: 3599 s is 59 minutes, never 60.
  if (age < HOUR) return words.minutes(Math.floor(age / MINUTE));
  if (age < DAY) return words.hours(Math.floor(age / HOUR));
  if (age < WEEK) return words.days(Math.floor(age / DAY));
  // From exactly seven days on, the date replaces the age.
  return words.date(ms);
}

const COMPACT: Wording = {
  now: () => tr('now'),
  minutes: (n) => trf('{n}m', { n }),
  hours: (n) => trf('{n}h', { n }),
  days: (n) => trf('{n}d', { n }),
  date: fmtShortDate,
};

const WRITTEN: Wording = {
  now: () => tr('just now'),
  minutes: (n) => trf('{n} min ago', { n }),
  hours: (n) => trf('{n} h ago', { n }),
  days: (n) => trf('{n} d ago', { n }),
  date: fmtShortDate,
};

const SPOKEN: Wording = {
  now: () => tr('just now'),
  minutes: (n) => trn(n, 'one:{n} minute ago|other:{n} minutes ago'),
  hours: (n) => trn(n, 'one:{n} hour ago|other:{n} hours ago'),
  days: (n) => trn(n, 'one:{n} day ago|other:{n} days ago'),
  date: fmtDate,
};

/** For the end of a row: "5m". */
export const relTime = (time: unknown, now = Date.now()): string => inWords(COMPACT, time, now);

/** For a sentence: "5 min ago", or "Saved 5 min ago". */
export function agoPhrase(time: unknown, now = Date.now(), prefix = ''): string {
  const age = inWords(WRITTEN, time, now);
  // An empty age is returned as it is, so "Saved" never stands without a time. The prefix is
  // itself a text to look up, not finished wording.
  return age && prefix ? `${tr(prefix)} ${age}` : age;
}

/** For a screen reader: "5 minutes ago". */
export const agoSpoken = (time: unknown, now = Date.now()): string => inWords(SPOKEN, time, now);
