/*
 * Works through the arithmetic of approval and helper countdowns with plain numbers. The time of
 * the read, the present and any hold are arguments, so no clock runs and only the fixed `T` is
 * shared.
 */
import { expect, test } from 'vitest';
import { countdownSeconds, helperRemaining, isReading, shownRemaining } from './answer-timers';

const T = 1_900_000_000_000;

// The state is read at `T` with a hold of 10 s. A paused card thus starts at T + 10,000, and by T
// + 39,000 it has lost 29 of its 30 s.
test.each([
  ['stays while paused', { paused: true, remainingMs: 30_000 }, T + 10_000, 0, 30_000],
  ['counts once the pause is over', { paused: true, remainingMs: 30_000 }, T + 39_000, 0, 1000],
  ['never falls below nothing', { paused: false, remainingMs: 5000 }, T + 6000, 0, 0],
  ['stays during a hold of our own', { paused: false, remainingMs: 5000 }, T + 5000, T + 5000, 5000],
])('a countdown %s', (_, card, now, heldUntil, left) =>
  expect(shownRemaining(card, T, 10_000, now, heldUntil)).toBe(left),
);

test.each([
  [-20, 0],
  [1, 1],
  [1000, 1],
  [1001, 2],
])('%i ms show as %i s', (ms, seconds) => expect(countdownSeconds(ms)).toBe(seconds));

test('an approval is being read while it is on screen and the user is there', () => {
  const view = { visible: true, onScreen: true, focusInside: false, now: T, lastActivity: T - 3999 };
  expect(isReading(view)).toBe(true);
  expect(isReading({ ...view, lastActivity: T - 4000 })).toBe(false);
  expect(isReading({ ...view, lastActivity: 0, focusInside: true })).toBe(true);
  expect(isReading({ ...view, onScreen: false })).toBe(false);
});

// With the server at 1000, `endsAt` 9000 left 8000 ms at the read; 2000 ms later it is 6000.
// `counting` outranks `paused`.
test.each([
  [{ counting: true, paused: true, remainingMs: 5000 }, 3000],
  [{ counting: false, paused: false, remainingMs: 5000 }, null],
  [{ paused: true, remainingMs: 5000 }, null],
  [{ paused: false, endsAt: 9000 }, 6000],
  [{ paused: false }, null],
  [JSON.parse('{"paused":false,"endsAt":null}'), null],
])('of the helper timer %o, %s ms are left', (timer, left) =>
  expect(helperRemaining(timer, T, T + 2000, 1000)).toBe(left),
);
