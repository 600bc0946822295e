/*
 * Checks where `balancedBreak` puts its line break.
 */
import { expect, test } from 'vitest';
import { balancedBreak } from './balanced-break';

// "ab c d" is a tie: its gaps at 2 and 4 are both 1 from the middle, 3, and the earlier one wins.
test.each([
  ['Invoices', 'Invoices'],
  ['one two', 'one\ntwo'],
  ['ab c d', 'ab\nc d'],
  // Its gaps are at 4, 8, 15, 21 and 25 of 34 characters.
  ['the way around every big mountains', 'the way around\nevery big mountains'],
  ['  a  wide   gap ', 'a wide\ngap'],
])('%j breaks where its lines are most alike', (title, broken) => {
  expect(balancedBreak(title)).toBe(broken);
});
