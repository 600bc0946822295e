/*
 * Checks which typed amounts are read, in several scripts and with either decimal mark, and which
 * give null.
 */
import { expect, test } from 'vitest';
import { readAmount } from './read-amount';

test.each([
  ['', null],
  [' 1500 ', 1500],
  ['12.50', 12.5],
  ['12,5', 12.5],
  ['١٢٫٥', 12.5],
  ['۷۵', 75],
  ['१२.५', 12.5],
  ['๗๕', 75],
  ['１２．５', 12.5],
  ['.5', 0.5],
  ['1,500', null],
  ['1.500', null],
  ['1,500.00', null],
  ['-5', null],
  ['abc', null],
])('"%s" is read as %s', (text, amount) => {
  expect(readAmount(text)).toBe(amount);
});
