/*
 * Checks what a chat does after a reconnect and how long its state is asked for. The retry tests
 * run on a manual clock, so minutes of waiting pass at once and the times of the attempts can be
 * compared exactly.
 */
import { expect, test } from 'vitest';
import { OstrelApiError } from '../calls/errors';
import { ManualClock } from '../testing/manual-clock';
import { resyncAction, sessionStateWithRetry } from './chat-resync';

/**
 * A quiet chat that has applied event 5; the cases change one field at a time.
 */
const local = { following: false, rowActive: false, lastSeq: 5 };

test.each([
  ['follows already', { activeRunId: 'r' }, { ...local, following: true }, 'none'],
  ['has no state and a quiet row', null, local, 'none'],
  ['has no state and an active row', null, { ...local, rowActive: true }, 'reload'],
  ['finds a run', { activeRunId: 'r' }, local, 'follow'],
  ['missed the end of a run', { lastSeq: 5 }, { ...local, rowActive: true }, 'reload'],
  ['applied no event yet', { lastSeq: 5 }, { ...local, lastSeq: null }, 'reload'],
  ['missed events', { lastSeq: 6 }, local, 'reload'],
  ['missed nothing', { lastSeq: 5 }, local, 'none'],
])('a chat that %s', (_, state, chat, action) => expect(resyncAction(state, chat)).toBe(action));

/** Asks for a state that never comes, and notes when. */
function asking(error: unknown, options: { keepTrying?: () => boolean; signal?: AbortSignal } = {}) {
  const clock = new ManualClock(0);
  const asked: number[] = [];
  const client = {
    sessionState: async () => {
      asked.push(clock.now() / 1000);
      throw error;
    },
  };
  // The promise is handed out unawaited, so a test can move the clock or abort before it settles.
  return { clock, asked, state: sessionStateWithRetry(client, 'a', { clock, ...options }) };
}

test('a busy instance is asked for two minutes, others only as long as the caller wants', async () => {
  const busy = asking(new OstrelApiError(503, 'instance_unavailable', ''));
  await busy.clock.advance(300_000);
  expect(await busy.state).toBeNull();
  // Waits double from 0.5 s up to the cap of 8 s.
  expect(busy.asked.slice(0, 7)).toEqual([0, 0.5, 1.5, 3.5, 7.5, 15.5, 23.5]);
  // The failure at 119.5 s is still within the 120 s, and that verdict also holds after the 8 s
  // wait, which allows one last attempt at 127.5 s.
  expect(busy.asked.at(-1)).toBe(127.5);

  const other = asking(new TypeError('offline'));
  expect(await other.state).toBeNull();
  expect(other.asked).toHaveLength(1);
});

test('a refusal and an abort end it', async () => {
  // A 404 ends it at once, even though `keepTrying` would go on.
  const refused = asking(new OstrelApiError(404, 'gone', ''), { keepTrying: () => true });
  expect(await refused.state).toBeNull();
  const abort = new AbortController();
  const waiting = asking(new TypeError('offline'), { keepTrying: () => true, signal: abort.signal });
  // 100 ms falls inside the first wait of 500 ms, so the abort has to prevent the second request.
  await waiting.clock.advance(100);
  abort.abort();
  expect(await waiting.state).toBeNull();
  expect(waiting.asked).toHaveLength(1);
});
