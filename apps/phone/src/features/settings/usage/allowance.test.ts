/*
 * Runs raw answers through `readPlanUsage` and `allowanceView` at a fixed noon UTC and checks the
 * words and tone that come out, then the money and reset texts by themselves.
 */
import { expect, test } from 'vitest';
import { setLocale } from '#/i18n/lookup';
import { allowanceMoney, allowanceView, readPlanUsage, resetText } from './allowance';

const NOW = Date.parse('2026-03-04T12:00:00Z');
const plan = (given: object) => ({ scope: 'plan', fraction: 0.2, ...given });
const viewOf = (answer: unknown, locale?: string) => {
  const usage = readPlanUsage(answer);
  return usage && allowanceView(usage, NOW, locale);
};
const display = { limit: 2.5, left: 2, used: 0.5, currency: 'USD' };

// Amounts sent as strings count too, and a `display` without usable amounts falls back to the
// percentage.
test.each([
  [plan({}), '80% left', 'accent'],
  [plan({ fraction: 0.85 }), '15% left', 'warn'],
  [plan({ fraction: 1.2, reached: true }), 'Used up for today', 'danger'],
  [plan({ display }), '$2.00 of $2.50 left', 'accent'],
  [plan({ display, reached: true }), 'All $2.50 used for today', 'danger'],
  [plan({ display: { limit: '2.5', left: '2', used: '0.5' } }), '$2.00 of $2.50 left', 'accent'],
  [plan({ fraction: '0.5', display: { limit: 'none' } }), '50% left', 'accent'],
])('%j reads "%s"', (answer, headline, tone) => {
  expect(viewOf(answer, 'en-US')).toMatchObject({ headline, tone });
});

test('nothing is said of an allowance that somebody else pays for', () => {
  expect(viewOf(plan({ scope: 'org' }))).toBeNull();
  expect(viewOf(plan({ fraction: null }))).toBeNull();
});

test('an amount keeps its currency whatever that is, and stays in one piece in Arabic', async () => {
  // "no" isn't a three-letter code, so `Intl` throws and the fallback puts it before the amount.
  expect(allowanceMoney(2, 'no', 'en-US')).toBe('no 2.00');
  await setLocale('ar');
  // The text is wrapped in direction isolates, with a left-to-right mark after the sign.
  expect(allowanceMoney(2, 'USD', 'ar')).toMatch(/^\u2068.*\$\u200E\u2069$/);
  // The locale is shared, so it is put back for the tests that follow.
  await setLocale('en');
});

// 3 hours 20 minutes rounds to 3 hours, 10 seconds count as a minute, and a past time reads as
// now.
test.each([
  [undefined, 'Resets every day at 00:00 UTC'],
  ['2026-03-04T15:20:00Z', /in 3 hours/],
  ['2026-03-04T12:00:10Z', /in 1 minute\b/],
  ['2026-03-04T11:00:00Z', /now/],
])('a reset at %s is told', (at, text) => {
  expect(resetText(at, NOW, 'en-US')).toMatch(text);
});
