/*
 * Checks the rules of the outbox queue as plain functions: each takes a queue and the time, where
 * it matters, and gives a queue or a selection from it. Entries go through claiming, failing,
 * retrying, recovery, binding to a chat and reading from storage. Several cases use `toBe`, since
 * a rule that changes nothing must hand back the very same array.
 */
import { expect, test } from 'vitest';
import type { OutboxEntry, Queue } from './outbox-rules';
import * as rules from './outbox-rules';

const DAY = 86_400_000;

const entry = (id: string, changes: Partial<OutboxEntry> = {}): OutboxEntry => ({
  ...rules.newEntry({ id, sessionId: 'chat', text: id, now: 0 }),
  ...changes,
});
const ids = (queue: Queue) => queue.map(({ id }) => id);

test('a chat sends its oldest message only, and one that failed holds the others back', () => {
  // `late` is first in the array but last by `createdAt`, 2 against 0. `a` and `b` tie at 0 and
  // keep their order in the array.
  const queue = [entry('late', { createdAt: 2 }), entry('a'), entry('b'), entry('other', { sessionId: 'x' })];
  expect(ids(rules.forSession(queue, 'chat'))).toEqual(['a', 'b', 'late']);
  const me = { now: 5, sender: 'me' };
  // `a` is ahead of `b` in the same chat, so `b` can't be claimed and the queue comes back as it
  // was.
  expect(rules.claim(queue, 'b', me)).toBe(queue);
  expect(rules.claim(queue, 'a', me)[1]).toMatchObject({ state: 'sending', sender: 'me', attempts: 1 });

  // With `network: false` the message isn't tried again by itself. It blocks `b` and `late` until
  // `retryNow`, while `other`, in chat `x`, stays due.
  const failed = rules.release(rules.claim(queue, 'a', me), 'a', {
    network: false,
    now: 5,
    error: 'No',
  });
  expect(rules.nextDue(failed, 'chat', 9)).toBeUndefined();
  expect(rules.blockedBy(failed, 'late')).toMatchObject({ id: 'a', lastError: 'No' });
  expect(ids(rules.onTheirWay(failed))).toEqual(['other']);
  expect(rules.nextDue(failed, 'x', 9)?.id).toBe('other');
  // What its writer has in hand isn't either.
  const inHand = (['held', 'queued'] as const).map((state) =>
    entry(state, { steer: { state, ...(state === 'queued' && { edit: 'b' }) } }),
  );
  expect(ids(rules.onTheirWay([...inHand, entry('a')]))).toEqual(['a']);
  expect(rules.nextDue(rules.retryNow(failed, 'a', 9), 'chat', 9)?.id).toBe('a');
});

test('nothing is dropped, however much waits and however long', () => {
  const queue = Array.from({ length: 60 }, (_, index) => entry(`${index}`)).reduce<Queue>(rules.enqueue, []);
  expect(queue).toHaveLength(60);
  // An id that is in the queue already adds nothing, so enqueuing the same message again is
  // harmless.
  expect(rules.enqueue(queue, entry('7'))).toBe(queue);

  // After 15 days unsent messages are marked as failed with an error, but stay in the queue.
  const old = rules.recover(queue, 15 * DAY, () => true);
  expect(old.every(({ state, lastError }) => state === 'failed' && lastError)).toBe(true);
  const retried = rules.retryNow(old, '0', 15 * DAY);
  // Measured from its creation, the message is now 16 days old and would fail again. It stays
  // queued, so a retry has to start the wait anew.
  expect(rules.recover(retried, 16 * DAY, () => true)[0]?.state).toBe('queued');
});

// `late` has the smaller `createdAt`, 5 against a whole day, yet stays behind the one enqueued
// before it. `early` is due at 9 although its `nextAt` lies far ahead of that.
test('a clock that was set back changes no order and holds up nothing', () => {
  const early = entry('early', { createdAt: DAY, nextAt: DAY });
  const queue = rules.enqueue([early], entry('late', { createdAt: 5, nextAt: 5 }));
  expect(ids(rules.forSession(queue, 'chat'))).toEqual(['early', 'late']);
  expect(rules.nextDue(queue, 'chat', 9)?.id).toBe('early');
});

// The callback tells which senders are still alive. A message whose sender is gone is due at once,
// at 7; the other stays the same object, as its delivery may still be going on.
test('a message goes back to the queue when the instance that was sending it has ended', () => {
  const queue = [
    entry('a', { state: 'sending', sender: 'gone' }),
    entry('b', { state: 'sending', sender: 'me' }),
  ];
  const recovered = rules.recover(queue, 7, (sender) => sender === 'me');
  expect(recovered[0]).toMatchObject({ state: 'queued', nextAt: 7 });
  expect(recovered[1]).toBe(queue[1]);
});

// The wait doubles from 2000 ms with each attempt up to 60 000, and no attempts count as one.
// Chance adds up to about a fifth after that limit: 0.5 makes 2200 of 2000, and 1 brings the sixth
// wait to 71 988.
test.each([
  [0, 0, 2000],
  [1, 0, 2000],
  [2, 0, 4000],
  [5, 0, 32_000],
  [9, 0, 60_000],
  [1, 0.5, 2200],
  [6, 1, 71_988],
])('after %i attempts with a chance of %f the next waits %i ms', (attempts, jitter, ms) => {
  expect(rules.backoffMs(attempts, jitter)).toBe(ms);
});

test('messages of a chat that does not exist yet go to the one that is made for them', () => {
  const opening = { id: 'new-1', approvalMode: 'manual' } as const;
  const queue = ['a', 'b'].map((id) => entry(id, { sessionId: null, opening }));
  const bound = rules.bindChat(queue, 'new-1', 'made');
  expect(bound.map(({ sessionId, opening }) => [sessionId, opening?.id])).toEqual([
    ['made', 'new-1'],
    ['made', 'new-1'],
  ]);
  expect(rules.markOpened(bound, 'made', opening).some((each) => 'opening' in each)).toBe(false);

  // A choice that was made while the one before travelled is still to be made known.
  const chosen = rules.choose(bound, 'made', { ...opening, approvalMode: 'smart' });
  // The queue now holds `smart`, so word that `manual` has arrived must not clear it: the newer
  // choice would never reach the server.
  expect(rules.markOpened(chosen, 'made', opening)).toBe(chosen);
  expect(rules.choose(chosen, 'made', null).some((each) => 'opening' in each)).toBe(false);
  // Before the chat is made, the opening's id is what ties its messages together, so it can't be
  // taken away.
  expect(rules.choose(queue, 'new-1', null)).toBe(queue);
});

test('a stored queue is read again, but for what could not be sent', () => {
  const queue = [entry('a', { files: [], metadata: { thinking: 'low' } }), entry('b', { sessionId: null })];
  // JSON drops the undefined `sessionId` of `c`, which makes that entry unusable. The `null` in
  // `b` survives and means a chat still to be made, so `b` is kept.
  const stored = [...queue, null, { id: 'no text' }, { ...queue[0], id: 'c', sessionId: undefined }];
  expect(rules.parseQueue(JSON.parse(JSON.stringify(stored)))).toEqual(queue);
  expect(rules.parseQueue({ id: 'a' })).toEqual([]);
});
