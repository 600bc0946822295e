/*
 * Checks how typed numbers get plain digits and a decimal point, and when that point may mark
 * thousands instead.
 */
import { expect, test } from 'vitest';
import { mayBeThousands, withPoint } from './with-point';

// "3,5" changes in German, which writes decimals with a comma, and stays as typed in English.
test.each([
  ['3,5', 'de', '3.5'],
  ['3,5', 'en', '3,5'],
  ['1,000', 'en', '1,000'],
  ['3.5', 'fr', '3.5'],
  ['٣٫٥', 'ar', '3.5'],
  ['۱۲', 'fa', '12'],
])('%s typed in "%s" reads %s', (typed, locale, read) => expect(withPoint(typed, locale)).toBe(read));

test.each([
  ['1.500', 'de', true],
  ['-12.500', 'es', true],
  ['1.500', 'it-IT', true],
  ['1.500', 'nl', true],
  ['1.500', 'pt-BR', true],
  ['0.500', 'de', false],
  ['1.50', 'de', false],
  ['1.5000', 'de', false],
  ['1.500', 'en', false],
  ['1.500', 'fr', false],
  ['1.500', 'de-CH', false],
])('%s typed in "%s" may be thousands: %s', (typed, locale, is) => {
  expect(mayBeThousands(typed, locale)).toBe(is);
});
