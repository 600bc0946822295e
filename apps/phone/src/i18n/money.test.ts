/*
 * Checks where a bare "$" means US dollars, with a language name that `Intl` rejects among the
 * cases.
 */
import { expect, test } from 'vitest';
import { isUsDollar } from './money';

test.each([
  ['en-US', true],
  ['de-DE', true],
  ['en_CA', false],
  ['fr-CA', false],
  ['en-AU', false],
  ['es-MX', false],
  ['no language', true],
])('"$" alone means US dollars in %s: %s', (home, is) => expect(isUsDollar(home)).toBe(is));
