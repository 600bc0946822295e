/*
 * Plays scripted looks at a connection through settleOAuth and compares the exact order of looks,
 * waits and cancels, along with the outcome. Each letter of a script is one read, so a row such as
 * "gc" reads "connecting" and then "connected". Nothing really waits: the fake sleep only notes
 * its milliseconds.
 */
import type { Connection } from '@ruvo/protocol/connections/connection';
import { expect, test } from 'vitest';
import { settleOAuth } from './settle-oauth';

const STATES: Record<string, Connection | null | undefined> = {
  '-': null,
  // A look that failed.
  x: undefined,
  n: { id: 'google', name: 'Google', state: 'not_connected' },
  g: { id: 'google', name: 'Google', state: 'connecting' },
  c: { id: 'google', name: 'Google', state: 'connected' },
  // Connected, but not as it should be.
  o: { id: 'google', name: 'Google', state: 'connected', needsReconnect: true },
};

/** What is done, in order: looks, waits in ms, and a cancel as "!". */
async function settle(looks: string, browser: string, flowId?: string) {
  const done: (string | number)[] = [];
  const left = [...looks];
  const outcome = await settleOAuth(
    {
      async read() {
        const look = left.shift() ?? '';
        done.push(look);
        const state = STATES[look];
        if (state === undefined) throw new Error('offline');
        return state;
      },
      async cancel() {
        done.push('!');
        // Cancelling fails in every case here, which shows that the outcome doesn't depend on it.
        throw new Error('offline');
      },
      sleep: async (ms) => done.push(ms),
    },
    { id: 'google', flowId, browser },
  );
  return [done.join(' '), outcome.kind, outcome.connection];
}

// In "gggc" after "dismiss", three looks find "connecting", the cancel goes out, and the look
// after it finds the service connected, which wins. In "xgxx" the last looks fail, so the "g" read
// before them is what is returned.
test.each([
  ['c', 'success', 'c', 'connected', 'c'],
  ['gc', 'dismiss', 'g 700 c', 'connected', 'c'],
  ['-', 'success', '-', 'cancelled', '-'],
  ['gn', 'success', 'g 700 n', 'cancelled', 'n'],
  ['oooo', 'success', 'o 700 o 1500 o 3000 o', 'cancelled', 'o'],
  ['gggc', 'dismiss', 'g 700 g 1500 g ! c', 'connected', 'c'],
  ['ggggg', 'success', 'g 700 g 1500 g 3000 g ! g', 'cancelled', 'g'],
  ['xgxx', 'dismiss', 'x 700 g 1500 x ! x', 'cancelled', 'g'],
  ['xxx', 'dismiss', 'x 700 x 1500 x', 'cancelled', '-'],
] as const)('%s after "%s"', async (looks, browser, done, kind, last) => {
  expect(await settle(looks, browser, 'flow')).toEqual([done, kind, STATES[last]]);
});

test('a sign-in without a name can’t be cancelled', async () => {
  // No flowId means no "!" and no look after it.
  expect((await settle('ggg', 'dismiss'))[0]).toBe('g 700 g 1500 g');
});
