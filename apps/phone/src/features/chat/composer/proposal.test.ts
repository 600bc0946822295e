/*
 * Checks that added text keeps what was written, and that only an untouched proposal is replaced
 * or taken away.
 */
import { expect, test } from 'vitest';
import { addText, propose, withdraw } from './proposal';

test('what comes in is added to what somebody wrote', () => {
  expect(addText(' ', 'Book a train')).toBe('Book a train');
  expect(addText('Hello', 'Book a train')).toBe('Hello\nBook a train');
});

test('a proposal gives way to the next one, unless somebody has touched it', () => {
  const first = propose('Hello', 'Book a train');
  // The text still equals first.after, so it goes back to "Hello" before the hotel is added.
  const second = propose(first.after, 'Find a hotel', first);
  expect(second.after).toBe('Hello\nFind a hotel');
  expect(withdraw(second.after, second)).toBe('Hello');

  // This differs from second.after, so all of it counts as written and stays.
  const edited = `${second.after} by the sea`;
  expect(propose(edited, 'Rent a car', second).after).toBe(`${edited}\nRent a car`);
  expect(withdraw(edited, second)).toBe(edited);
});
