/*
 * Checks the vote of two out of three. The first case begins left to right, but two of its three
 * words and the whole text run right to left.
 */
import { expect, test } from 'vitest';
import { wayOf } from './way-of';

test.each([
  ['API هو اختصار', 'rtl', 'rtl'],
  ['An English paragraph', 'rtl', 'ltr'],
  ['السلام means peace', 'ltr', 'ltr'],
  ['2 + 2 = 4', 'rtl', 'rtl'],
  ['في هذه الجملة word واحدة', 'ltr', 'rtl'],
  ['استخدام React Native CLI', 'rtl', 'rtl'],
  ['React هي مكتبة', undefined, 'rtl'],
  ['مرحبا', undefined, 'rtl'],
  ['1.', undefined, undefined],
] as const)('%s, in a text that runs %s, runs %s', (words, whole, way) => {
  expect(wayOf(words, whole)).toBe(way);
});
