/*
 * Checks hours at which one greeting gives way to the next, with and without a name.
 */
import { expect, test } from 'vitest';
import { greeting } from './greeting';

test.each([
  [4, 'Robin', 'Good night, Robin'],
  [5, '', 'Good morning'],
  [11, '', 'Good morning'],
  [12, 'Robin', 'Good afternoon, Robin'],
  [18, '', 'Good evening'],
])('at %i o’clock, "%s" hears "%s"', (hour, name, text) => {
  expect(greeting(hour, name)).toBe(text);
});
