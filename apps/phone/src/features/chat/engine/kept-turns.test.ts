/*
 * Checks that `turnsThatFit` keeps an unbroken run of turns from the end of a chat, within a limit
 * on their JSON length. What it keeps then goes through `readHistory` with the full messages,
 * which has to restore the steps of the last turn.
 */
import { readHistory } from '@ruvo/client/transcript/read-history';
import { messagesToTurns } from '@ruvo/client/transcript/stored-turns';
import { expect, test } from 'vitest';
import { turnsThatFit } from './kept-turns';

/**
 * The three results are 4000, 4000 and 6000 characters long: 12,000 has room for the last two
 * exchanges, 3000 only for the last without its result.
 */
const messages = ['One', 'Two', 'Three'].flatMap((content, at) => [
  { id: `u${at}`, role: 'user', content },
  { id: `c${at}`, role: 'assistant', tool_calls: [{ id: `t${at}`, function: { name: 'read_file' } }] },
  { id: `r${at}`, role: 'tool', tool_call_id: `t${at}`, content: `${content} `.repeat(1000) },
  { id: `a${at}`, role: 'assistant', content: 'Read.', finish_reason: 'stop' },
]);
const turns = messagesToTurns(messages);

test.each([
  ['all', 100_000, 6, true],
  ['those that fit', 12_000, 4, true],
  ['the last without its long results', 3000, 2, false],
  ['nothing', 10, 0, false],
])('of a long chat, the phone keeps %s', (_, max, count, hasResult) => {
  const kept = turnsThatFit(turns, max);
  expect(kept.map(({ id }) => id)).toEqual(turns.slice(turns.length - count).map(({ id }) => id));
  expect(Boolean(kept.at(-1)?.steps[0]?.result)).toBe(hasResult);
  expect(JSON.stringify(kept).length).toBeLessThanOrEqual(Math.max(2, max));
  // The server's answer brings what was left out.
  const whole = readHistory(kept, { messages, runs: [] }, { running: false });
  expect(whole.at(-1)?.steps).toEqual(turns.at(-1)?.steps);
});
