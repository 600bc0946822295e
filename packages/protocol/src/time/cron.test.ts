/*
 * Runs isValidCron over a table of inputs and the answer each must get, accepted forms first, then
 * the refused ones.
 */
import { expect, it } from 'vitest';
import { isValidCron } from './cron';

// The padded case would be valid once trimmed. It fails because the length is measured before the
// trimming, at 101 characters.
it.each([
  ['*/5 * * * *', true],
  ['0 9 * * mon-fri', true],
  ['0 9 1,15 JAN,6-8/2 7', true],
  ['  0 9\t* * 1  ', true],
  ['* * * *', false],
  ['* * * * * *', false],
  ['*/0 * * * *', false],
  ['*/ * * * *', false],
  ['*/2/2 * * * *', false],
  ['/5 * * * *', false],
  ['1,,2 * * * *', false],
  ['9-5 * * * *', false],
  ['1-2-3 * * * *', false],
  ['*-5 * * * *', false],
  ['60 * * * *', false],
  ['0 0 0 * *', false],
  ['0 0 * * 8', false],
  ['mon * * * *', false],
  ['1.5 * * * *', false],
  ['* * * * *'.padEnd(101), false],
  [null, false],
])('%j: %s', (expression, valid) => {
  expect(isValidCron(expression)).toBe(valid);
});
