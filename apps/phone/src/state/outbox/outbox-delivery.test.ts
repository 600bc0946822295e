/*
 * Runs `sendOne` against a fake world and checks how each way a delivery can end is settled. The
 * fake `chat` throws or answers, and that decides whether the message is completed, which takes it
 * as delivered, or released with an outcome that tells if it is to be tried again. Other cases
 * make an earlier step decide: looking up whether a run has read the message, or opening a new
 * chat. At the end, the titles made from a first message are checked too.
 */
import { OstrelApiError, StreamStalledError } from '@ruvo/client/calls/errors';
import { expect, test, vi } from 'vitest';
import { type Delivery, sendOne } from './outbox-delivery';
import { newEntry } from './outbox-rules';
import { titleFrom } from './title-from';

const refused = (status: number, code = 'refused') => new OstrelApiError(status, code, 'The server said no.');

/**
 * Only `chat` has to be given, as it is where most cases differ. The fake outbox has just the
 * methods that `sendOne` calls on these paths: a test of `flushOutbox` would also need `refresh`,
 * `claim` and `openChats`.
 */
function setUp(chat: Delivery['chat']) {
  const outbox = {
    // With an empty queue, `readyChat` finds no later version of the message and falls back to the
    // entry it was given.
    all: () => [],
    complete: vi.fn(),
    release: vi.fn(),
    bindChat: vi.fn(),
    markOpened: vi.fn(),
  };
  const world = {
    now: () => 1,
    random: () => 0.5,
    outbox: outbox as unknown as Delivery['outbox'],
    row: () => undefined,
    createSession: vi.fn(async () => 'made'),
    openSession: vi.fn(async () => ({ mode: true, tier: true })),
    wasRead: vi.fn(async () => true),
    takeBack: vi.fn(async () => {}),
    giveBack: vi.fn(),
    chat: vi.fn(chat),
    checkChat: vi.fn(),
    wakeInstance: vi.fn(),
    markOffline: vi.fn(),
    markOnline: vi.fn(),
    onSent: vi.fn(),
    online: () => true,
    signedIn: () => true,
  };
  return { world, outbox };
}

const entry = newEntry({ id: 'm1', sessionId: 'chat', text: 'ok' });

// Each row has what `chat` throws and what must follow. `again` is expected as `network` in the
// release, `offline` as a call of `markOffline`, and `unknown` as a check whether the chat still
// exists.
test.each<
  [string, unknown, { delivered?: true; again?: boolean; offline?: true; unknown?: true; error?: string }]
>([
  ['a message that the server had already', refused(409, 'duplicate_message'), { delivered: true }],
  [
    'a busy chat',
    refused(409, 'run_active'),
    { again: true, error: 'Waiting for the current run to finish' },
  ],
  [
    'a lost connection',
    new TypeError('fetch failed'),
    {
      again: true,
      offline: true,
      error: 'Can’t reach the server. Check your connection and try again.',
    },
  ],
  ['a troubled server', refused(503), { again: true, error: 'The server said no.' }],
  [
    'a sleeping instance',
    refused(409, 'instance_asleep'),
    { again: true, error: 'Ruvo is asleep. Waking it now.' },
  ],
  [
    'an instance without a place',
    refused(429, 'instance_unavailable'),
    { again: true, error: 'Your Ruvo is in line. Your message will be sent when it starts.' },
  ],
  ['a server with too much to do', refused(429), { again: true, error: 'The server said no.' }],
  ['an accepted message without a reply', new StreamStalledError(), { again: true }],
  ['what the server doesn’t know', refused(404, 'not_found'), { again: false, unknown: true }],
  ['a refusal', refused(400), { again: false, error: 'The server said no.' }],
  ['anything else', 'odd', { again: false, error: 'Something went wrong.' }],
])('%s', async (_case, failure, { delivered = false, again, offline = false, unknown = false, error }) => {
  const { world, outbox } = setUp(async () => {
    throw failure;
  });
  expect(await sendOne(world, entry)).toBe(delivered);
  expect(outbox.complete).toHaveBeenCalledTimes(delivered ? 1 : 0);
  expect(world.markOffline).toHaveBeenCalledTimes(offline ? 1 : 0);
  expect(world.checkChat.mock.calls).toEqual(unknown ? [['chat']] : []);
  // A delivered message is completed and never released. For the others, `error` is compared only
  // where the row names one.
  if (delivered) return;
  expect(outbox.release).toHaveBeenCalledWith(
    'm1',
    expect.objectContaining({ network: again, ...(error && { error }) }),
  );
});

// The second try carries the error that the first one left behind. `sendOne` wakes the instance
// only if the new error differs from `lastError`, so here it stays at one call.
test('a message wakes a sleeping instance once, however often it is tried', async () => {
  const { world } = setUp(async () => {
    throw refused(503, 'instance_asleep');
  });
  await sendOne(world, entry);
  await sendOne(world, { ...entry, lastError: 'Ruvo is asleep. Waking it now.' });
  expect(world.wakeInstance).toHaveBeenCalledTimes(1);
});

// `onEvent` sets `answered` in `sendOne`. From then on even a lost connection, which would
// otherwise release the message for another try, ends in `complete`. Its `false` says that the
// message was posted, not found as read.
test('a reply that breaks off after it began was an answer', async () => {
  const { world, outbox } = setUp(async (_chat, _entry, onEvent) => {
    onEvent();
    throw new TypeError('connection lost');
  });
  expect(await sendOne(world, entry)).toBe(true);
  expect(outbox.complete).toHaveBeenCalledWith('m1', false);
});

test('a message that was settled while its delivery was looked up isn’t sent again', async () => {
  const { world, outbox } = setUp(async () => {});
  const given = { ...entry, steer: { state: 'queued' as const, unsure: true as const } };
  const queue = vi.spyOn(outbox, 'all').mockReturnValue([given] as never);
  // The queue empties during the lookup, as if another delivery had settled the message. Though
  // the lookup says `false`, `sendOne` looks for the id in the queue again, doesn't find it and
  // counts the message as read.
  world.wasRead.mockImplementation(async () => {
    queue.mockReturnValue([]);
    return false;
  });
  expect(await sendOne(world, given)).toBe(true);
  expect(world.chat).not.toHaveBeenCalled();
});

// `unsure` makes `sendOne` ask `wasRead` before it posts. The fake says yes, so `chat` is skipped
// and `complete` gets `true`.
test('what a run has read is not posted, and leaves as read', async () => {
  const { world, outbox } = setUp(async () => {});
  expect(await sendOne(world, { ...entry, steer: { state: 'queued', unsure: true } })).toBe(true);
  expect(world.chat).not.toHaveBeenCalled();
  expect(outbox.complete).toHaveBeenCalledWith('m1', true);
});

// The order matters: the chat is made and bound first, so that another try finds it instead of
// making a second one. Then `openSession` fails, which leaves the choice unmarked and stops before
// the post.
test('nothing is posted to a new chat before it has the mode chosen for it', async () => {
  const { world, outbox } = setUp(async () => {});
  const opening = { id: 'new', approvalMode: 'manual' } as const;
  world.openSession.mockRejectedValueOnce(refused(400));
  expect(await sendOne(world, newEntry({ id: 'm1', sessionId: null, opening, text: 'ok' }))).toBe(false);
  expect(outbox.bindChat).toHaveBeenCalledWith('new', 'made');
  expect(outbox.markOpened).not.toHaveBeenCalled();
  expect(world.chat).not.toHaveBeenCalled();
});

test('a chat that is deleted meanwhile is told its mode no more', async () => {
  const { world, outbox } = setUp(() => Promise.reject(refused(404, 'not_found')));
  const message = { ...entry, opening: { id: 'new', approvalMode: 'manual' } as const };
  // The queued message no longer belongs to the chat `chat`, so `latest` finds nothing after the
  // first round and the loop in `readyChat` ends. If it went on with the old opening,
  // `openSession` would be called twice.
  outbox.all = () => [{ ...message, sessionId: null }] as never;
  world.openSession.mockResolvedValueOnce({ mode: true, tier: true }).mockRejectedValue(refused(500));
  await sendOne(world, message);
  expect(world.openSession).toHaveBeenCalledTimes(1);
});

// The voice mark goes in either case of letters, and runs of spaces become one. If nothing is
// left, a fixed title stands in. Sixty letters are cut to 47 and an ellipsis, 48 characters in
// all.
test.each([
  ['[VOICE]  what   now?', 'what now?'],
  ['[voice] ', 'New chat'],
  ['x'.repeat(60), `${'x'.repeat(47)}…`],
])('the title from "%s" is "%s"', (text, title) => {
  expect(titleFrom(text)).toBe(title);
});
