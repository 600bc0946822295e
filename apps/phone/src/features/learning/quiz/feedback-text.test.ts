/*
 * Pins how English sentences about an answer come out in German: signs, units and counts are
 * carried over, and a sentence without a translation comes back unchanged.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { setLocale } from '#/i18n/lookup';
import { feedbackText } from './feedback-text';

// The locale is shared by every lookup, hence the return to English.
beforeAll(() => setLocale('de'));
afterAll(() => setLocale('en'));

test.each([
  [
    "Couldn't read your answer: “*” doesn’t fit here.",
    'Deine Antwort ließ sich nicht lesen: „*“ passt hier nicht.',
  ],
  ['Check your units: the answer is in m/s.', 'Prüfe die Einheit: Die Antwort ist in m/s.'],
  ['2 of 4 in the right place.', '2 von 4 an der richtigen Stelle.'],
  ['Enter an answer.', 'Gib eine Antwort ein.'],
  ['Mind the sign, *Ana*.', 'Mind the sign, *Ana*.'],
])('%s', (said, shown) => {
  expect(feedbackText(said)).toBe(shown);
});
