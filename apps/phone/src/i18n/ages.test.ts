/*
 * Pins the wording of ages at each threshold, in all three forms, then the prefix, the reader's
 * time zone and the translations. Times are passed with a fixed `NOW`, so the clock of the machine
 * plays no part.
 */
import { expect, test, vi } from 'vitest';
import { agoPhrase, agoSpoken, relTime } from './ages';
import { LANGUAGES } from './languages';
import { setLocale } from './lookup';

const NOW = Date.UTC(2026, 4, 20, 12);
const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

test.each([
  [-30, 'now', 'just now', 'just now'],
  [59, 'now', 'just now', 'just now'],
  [MINUTE, '1m', '1 min ago', '1 minute ago'],
  [HOUR - 1, '59m', '59 min ago', '59 minutes ago'],
  [HOUR, '1h', '1 h ago', '1 hour ago'],
  [2 * DAY - 1, '1d', '1 d ago', '1 day ago'],
  [7 * DAY - 1, '6d', '6 d ago', '6 days ago'],
  [7 * DAY, 'May 13', 'May 13', 'May 13'],
  [150 * DAY, 'Dec 21', 'Dec 21', 'December 21'],
])('%i seconds ago', (seconds, short, written, spoken) => {
  const time = NOW - seconds * 1000;
  expect([relTime(time, NOW), agoPhrase(time, NOW), agoSpoken(time, NOW)]).toEqual([short, written, spoken]);
  // The same moment in seconds or as an ISO string must read like milliseconds.
  expect(relTime(time / 1000, NOW)).toBe(short);
  expect(relTime(new Date(time).toISOString(), NOW)).toBe(short);
});

test('a prefix leads the age, and never stands alone', () => {
  expect(agoPhrase(NOW - 5 * MINUTE * 1000, NOW, 'Saved')).toBe('Saved 5 min ago');
  expect(agoPhrase('soon', NOW, 'Saved')).toBe('');
});

test('who travels reads the dates of where they are', () => {
  // Midnight UTC on January 2 is still 19:00 on January 1 in New York, but 09:00 on January 2 in
  // Tokyo.
  const dates = ['America/New_York', 'Asia/Tokyo'].map((zone) => {
    vi.stubEnv('TZ', zone);
    return relTime(Date.UTC(2026, 0, 2), NOW);
  });
  // Restored before the assertion, so a failure can't leave the zone set for later tests.
  vi.unstubAllEnvs();
  expect(dates).toEqual(['Jan 1', 'Jan 2']);
});

test.each([...LANGUAGES.keys()])('ages are told in "%s"', async (language) => {
  const ages = () =>
    [MINUTE, HOUR, DAY].flatMap((unit) => {
      // Three of each unit stays under a week, so no date is compared.
      const time = NOW - 3 * unit * 1000;
      // "3m" is the same in Dutch.
      return [agoPhrase(time, NOW), agoSpoken(time, NOW)];
    });
  await setLocale('en');
  const english = ages();
  await setLocale(language);
  expect(ages().filter((age) => english.includes(age))).toEqual([]);
});
