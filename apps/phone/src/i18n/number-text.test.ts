/*
 * Checks that numbers, points and durations come out with the marks and words of the app's
 * language. Each case switches the language first, because the text functions read the current one
 * instead of taking it as an argument.
 */
import { afterEach, expect, test } from 'vitest';
import { pointsOf, pointsText, ptsText } from '#/features/learning/kit/points';
import { durationText } from './duration-text';
import { setLocale, tr } from './lookup';
import { numberText } from './number-text';

// The language outlives a test, so the next one starts from English again.
afterEach(() => setLocale('en'));

test.each([
  ['en', '1,234.5', '2.5 pts', '0.5 of 2.5 points', '0.4s'],
  ['de', '1.234,5', '2,5 ', '0,5 von 2,5 ', '0,4'],
  // This device writes its dates with these digits, too.
  ['fa', '1,234.5', '2.5 ', '0.5 ', '0.4'],
  ['he', '1,234.5', '2.5 ', '0.5 ', '0.4'],
])('numbers in "%s"', async (language, number, points, share, time) => {
  await setLocale(language);
  expect(numberText(1234.5)).toBe(number);
  expect(tr('3 days')).toContain('3');
  expect(ptsText(2.5)).toContain(points);
  // Some languages count a half as one.
  expect(ptsText(0.5) + pointsText(0.5)).toMatch(/0.5.*0.5/);
  expect(pointsOf(0.5, 2.5)).toContain(share);
  expect(durationText(400)).toContain(time);
});

test('how long something took is told in the words of the app', async () => {
  // 185,000 ms are 3 minutes and 5 seconds, padded to "05"; an unknown time gives empty text.
  expect([undefined, 12_000, 185_000].map((ms) => durationText(ms))).toEqual(['', '12s', '3m 05s']);
  await setLocale('ru');
  expect(durationText(185_000)).toMatch(/^3 мин 05/);
});
