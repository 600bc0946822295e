/*
 * Runs the calls that `chatCalls` builds over a bare fake client, to pin down how a message opens
 * a chat, carries a choice of approval mode and is posted. Each test supplies the client methods
 * it needs, and time moves only by hand. Several cases turn on lost answers: a call may have
 * reached the server though it failed, so a retry has to find out how things stand.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { OstrelClient } from '@ruvo/client/ostrel-client';
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { expect, test, vi } from 'vitest';
import { chatCalls, postUnheard } from './client-delivery';
import { newEntry } from './outbox-rules';

const HOUR = 3_600_000;

/**
 * The cast to `never` hides an incomplete client from the type check, so a call to a method that a
 * test left out fails only when it runs.
 */
function callsOf(client: object) {
  const clock = new ManualClock();
  const outbox = { all: () => [{ id: 'm0', sessionId: 'taken' }] };
  const world = { client, clock, outbox, upsertSession: vi.fn(), thinking: async () => 'low' };
  return { clock, upsertSession: world.upsertSession, calls: chatCalls(world as never) };
}

const message = (text: string, title?: string) =>
  newEntry({ id: 'm1', sessionId: null, text, opening: { id: 'new-1', title } });

// A title drawn from the text loses the voice mark and doubled spaces. After a 409 the two kinds
// part: a drawn title is dropped and the chat is made without one, while a given title is tried
// again with a 2 behind it.
test.each([
  ['the message itself', message('[voice] Buy  milk'), 0, ['Buy milk']],
  ['none, when that is refused', message('Buy milk'), 1, ['Buy milk', undefined]],
  [
    'the one it was given',
    message('Go on', 'Lisbon (continued)'),
    1,
    ['Lisbon (continued)', 'Lisbon (continued) 2'],
  ],
])('a new chat is called after %s', async (_, first, refusals, tried) => {
  const createSession = vi.fn(async (title?: string) => ({ id: 'made', title }));
  for (let n = 0; n < refusals; n++)
    createSession.mockRejectedValueOnce(new OstrelApiError(409, 'conflict', ''));
  const { calls, upsertSession } = callsOf({ createSession, setSessionOrigin: async () => {} });
  expect(await calls.createSession(first)).toBe('made');
  expect(createSession.mock.calls.map(([title]) => title)).toEqual(tried);
  expect(upsertSession).toHaveBeenCalledWith(
    expect.objectContaining({ id: 'made', title: expect.any(String) }),
  );
});

test.each<[what: string, other: object, found: boolean]>([
  ['is found again', {}, true],
  ['is not one that was there before', { started_at: '2029-12-31T23:59:00Z' }, false],
  ['is not one of which nobody knows when it was made', { started_at: undefined }, false],
  ['is not one in which something was said', { id: 'talk' }, false],
  ['is not that of another message', { id: 'taken' }, false],
  ['is not one in which a run goes on', { run_state: 'running' }, false],
])('a chat whose making was never heard of %s', async (_, other, found) => {
  const createSession = vi.fn(async (title?: string) => ({ id: 'new', title }));
  // The row begins at midnight UTC on 1 January 2030, in seconds. The case that is too old gives
  // an ISO string one minute earlier, so both forms must be understood.
  const row = { id: 'made', title: 'Buy milk', started_at: Date.UTC(2030, 0) / 1000, ...other };
  const { calls, clock } = callsOf({
    createSession,
    messages: async (id: string) => (id === 'talk' ? [{ id: 1 }] : []),
    instanceSessions: async () => [row],
    setSessionOrigin: async () => {},
    // The phone's clock is an hour behind.
    serverTime: { now: () => clock.now() + HOUR },
  });
  clock.set(-HOUR);
  // Marks a message whose chat may already exist. `triedAt` is by the phone's clock and
  // `started_at` by the server's, so they compare only once the hour between them is made up.
  const again = { ...message('Buy milk'), attempts: 2, triedAt: clock.now() };
  await clock.advance(30_000);
  expect(await calls.createSession(again)).toBe(found ? 'made' : 'new');
  // Another one that begins with the same words is a chat of its own.
  expect(await calls.createSession(again)).toBe('new');
});

test('a slow call never undoes a later choice', async () => {
  const { clock, calls } = callsOf({
    setSessionApprovalMode: async (_: string, mode: string) => {
      // Left to run side by side, 'auto' would land last, after 5000 ms against 10 ms.
      await new Promise<void>((resolve) => clock.after(mode === 'auto' ? 5000 : 10, resolve));
      told.push(mode);
    },
  });
  const told: string[] = [];
  const modes = ['auto', 'smart', 'manual'] as const;
  const done = Promise.all(
    modes.map((approvalMode) => calls.openSession('chat', { id: 'chat', approvalMode })),
  );
  await clock.advance(10_000);
  await done;
  expect(told.at(-1)).toBe('manual');
});

// The columns are the choice, the mode seen when choosing, the mode now and whether the choice is
// sent. 'auto' asks least, 'manual' most. A choice that asks more than now goes through; one that
// asks less needs the chat to be still at the mode seen. So 'auto' chosen at 'smart' is held back
// once the chat is at 'manual'.
test.each([
  ['auto', 'smart', 'smart', true],
  ['auto', 'smart', 'manual', false],
  // It asks more than before, and yet less than by now.
  ['smart', 'auto', 'manual', false],
  ['smart', 'auto', 'auto', true],
  ['manual', 'auto', 'smart', true],
  [null, 'smart', 'manual', false],
  // Chosen for a chat that goes on from another.
  ['auto', undefined, 'manual', true],
] as const)('%s, chosen at %s, reaches a chat that is at %s: %s', async (approvalMode, seenMode, now, is) => {
  const setSessionApprovalMode = vi.fn();
  const approvalState = async () => ({ mode: 'auto', sessionMode: now, effective: now });
  const { calls } = callsOf({ setSessionApprovalMode, approvalState });
  expect(await calls.openSession('chat', { id: 'chat', approvalMode, seenMode })).toEqual({
    mode: is,
    tier: true,
  });
  expect(setSessionApprovalMode).toHaveBeenCalledTimes(Number(is));
});

test('a choice that may have arrived stands in the way of no later one', async () => {
  let now = 'smart';
  const setSessionApprovalMode = vi.fn(async (_: string, mode: string) => void (now = mode));
  setSessionApprovalMode.mockImplementationOnce(async (_, mode) => {
    now = mode;
    throw new TypeError('Network request failed');
  });
  const approvalState = async () => ({ mode: 'smart', sessionMode: now, effective: now });
  const { calls } = callsOf({ setSessionApprovalMode, approvalState });
  const open = (approvalMode: 'manual' | 'auto') =>
    calls.openSession('chat', { id: 'chat', approvalMode, seenMode: 'smart' });
  // The chat is now at 'manual' though the call failed. By the rule above, 'auto' seen at 'smart'
  // would be held back, but this 'manual' came from the same phone, so it goes through.
  await expect(open('manual')).rejects.toThrow('Network');
  expect([await open('auto'), now]).toEqual([{ mode: true, tier: true }, 'auto']);
});

test('a choice to ask less that was taken back while its answer was lost is not sent again', async () => {
  let now = 'manual';
  const setSessionApprovalMode = vi.fn(async (_: string, mode: string) => {
    now = mode;
    throw new TypeError('Network request failed');
  });
  const approvalState = async () => ({ mode: 'manual', sessionMode: now, effective: now });
  const { clock, calls } = callsOf({ setSessionApprovalMode, approvalState });
  const open = () => calls.openSession('chat', { id: 'chat', approvalMode: 'auto', seenMode: 'manual' });
  await expect(open()).rejects.toThrow('Network');
  // The chat is again at the mode that was seen, so comparing modes alone would send 'auto' once
  // more. The earlier attempt has to be remembered, even an hour later.
  now = 'manual';
  await clock.advance(HOUR);
  expect([await open(), now]).toEqual([{ mode: false, tier: true }, 'manual']);
});

test('a message that nobody looks at is delivered once the server has it', async () => {
  const onAnswer = vi.fn();
  const chat: OstrelClient['chat'] = async (...[, , , signal, , , options]) => {
    // The reply ends only on an abort, so the test finishes only if `postUnheard` breaks off the
    // stream after `onAccepted`.
    const longReply = new Promise<void>((end) => signal?.addEventListener('abort', () => end()));
    options?.onAccepted?.();
    await longReply;
  };
  await postUnheard(callsOf({ chat }).calls.post, new AbortController().signal)(
    'chat',
    message('Hi'),
    onAnswer,
  );
  expect(onAnswer).toHaveBeenCalledTimes(1);
});

test('a message that is never answered fails like a lost connection', async () => {
  const chat: OstrelClient['chat'] = (...[, , , signal]) =>
    new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)));
  const { clock, calls } = callsOf({ chat });
  const reader = { signal: new AbortController().signal, onEvent: () => {} };
  // Attached before the clock moves, so that the rejection doesn't go unhandled. The reader's own
  // signal is never aborted: the abort has to come from a time limit of `post` itself and surface
  // as a `TypeError`, like a failed fetch.
  const failed = expect(calls.post('chat', message('Hi'), reader)).rejects.toThrow(TypeError);
  await clock.advance(100_000);
  await failed;
});
