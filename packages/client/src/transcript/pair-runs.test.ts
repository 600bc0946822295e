/*
 * Checks how `pairByPrompt` chooses by time and order: `pairs` gives all messages and runs the
 * same words, apart from a doubled space, and lists each message's position with the start of its
 * run.
 */
import { expect, it } from 'vitest';
import { pairByPrompt } from './pair-runs';

const minute = (count: number) => count * 60_000;
const pairs = (sent: (number | null)[], began: number[]) =>
  [
    ...pairByPrompt(
      sent.map((at) => ({ text: 'Go  on', at })),
      began.map((startedAt) => ({ startedAt, userText: 'Go on' })),
    ),
  ].map(([position, { startedAt }]) => [position, startedAt]);

// The second case has its older message exactly 600,000 ms away, just outside the window; the
// other, 1 ms after the start, passes as clock slack.
it.each([
  [
    'the nearest message',
    [minute(-1), minute(4), minute(20)],
    [minute(5), 0],
    [
      [0, 0],
      [1, minute(5)],
    ],
  ],
  ['none that lies ten minutes away', [0, minute(10) + 1], [minute(10)], [[1, minute(10)]]],
  ['none that lies ten minutes away at all', [0], [minute(10)], []],
  ['a message of unknown time when no other is near', [null, minute(-1)], [0], [[1, 0]]],
  ['none that was written after it began', [minute(1)], [0, minute(1) - 1000], [[0, minute(1) - 1000]]],
  ['a message of unknown time', [null], [0], [[0, 0]]],
])('a run pairs with %s', (_what, sent, began, expected) => {
  expect(pairs(sent, began)).toEqual(expected);
});
