/*
 * Checks how a message written during a run passes between the chat's queue and that run. Most
 * cases feed small queues straight to the rules, where toBe on a whole queue means the rule
 * refused and gave back the same array. One case goes through the shared outbox, to see what its
 * subscribers are shown.
 */
import '#/state/testing/mock-phone';
import { type Steering, steerArrived } from '@ruvo/client/transcript/steering';
import { expect, test } from 'vitest';
import { outbox } from './outbox';
import { claim, newEntry, nextDue, type Queue, recover, retryNow } from './outbox-rules';
import { changeSteers, give, givenBeside, removeRead } from './outbox-steers';

/**
 * The id doubles as the text. An empty steer still marks the message as written for a run, in
 * state queued.
 */
const written = (id: string, steer?: Partial<Steering>, now = 0) =>
  newEntry({ id, sessionId: 'chat', text: id, now, ...(steer && { steer: { state: 'queued', ...steer } }) });
const next = (...queue: Queue) => nextDue(queue, 'chat', 9)?.id;

test('what was written for a run keeps its place among the messages', () => {
  const late = written('late', undefined, 1);
  // The array order is reversed on purpose: createdAt 0 goes before 1.
  expect(next(late, written('first', {}))).toBe('first');
  expect(next(written('first', {}), { ...late, steer: { state: 'queued', now: true } })).toBe('late');
  // Whoever wrote it has it in hand, or the run.
  for (const steer of [{ state: 'held' }, { edit: 'Or' }, { state: 'delivered' }] as const)
    expect(next(written('first', steer), late)).toBe('late');
});

test('a message that a run was given is posted by nobody, unless nobody hears what becomes of it', () => {
  const given = give([written('a', {})], 'a', { runId: 'r1' }, 'me');
  // The entry itself is still queued; its steer in state sending is what takes it out of line.
  expect(claim(given, 'a', { now: 9, sender: 'other' })).toBe(given);
  expect(give(given, 'a', { runId: 'r2' }, 'other')).toBe(given);
  expect(recover(given, 9, () => true)).toBe(given);
  const unheard = recover(given, 9, () => false);
  expect(unheard).toMatchObject([{ steer: { state: 'queued', unsure: true, runId: 'r1' } }]);
  expect(next(...unheard)).toBe('a');
  // A run may have read it already, so no second run gets it, though it may be posted.
  expect(give(unheard, 'a', { runId: 'r2' }, 'me')).toBe(unheard);
});

test('a message that was posted doesn’t leave as one that a run has read', async () => {
  await outbox.enqueue(written('a', { unsure: true, runId: 'r1' }));
  const left: Queue[] = [];
  // Keeps the queue as it was just before the change that emptied it.
  const end = outbox.view.subscribe((queue, before) => queue.length === 0 && left.push(before));
  await outbox.complete('a');
  end();
  expect(left).toMatchObject([[{ id: 'a' }]]);
  expect(left[0]?.[0]).not.toHaveProperty('steer');
});

test('a rule changes only what waits in its chat, and was given to its run', () => {
  const queue = [written('a', { runId: 'r1' }), written('b', {}), written('c')];
  expect(changeSteers(queue, 'chat', () => [], { runId: 'r1' }).map(({ id }) => id)).toEqual(['b', 'c']);
  expect(changeSteers(queue, 'other', () => [])).toBe(queue);
  const held = changeSteers(queue, 'chat', (all) => all.map((steer) => ({ ...steer, state: 'held' })));
  expect(next(...held)).toBe('c');
  // Only b is queued again. It ties with c on createdAt, and the stable sort keeps it ahead.
  expect(next(...retryNow(held, 'b', 9))).toBe('b');
});

test('the last line of what a run has read isn’t taken for another message, also once that has left', () => {
  const given = ['look\nok', 'ok'].map((text) => written(text, { unsure: true }));
  const left = removeRead(given, 'look\nok');
  const isRead = (...read: string[]) => {
    const rows = read.map((content) => ({ role: 'user', display_kind: 'steer', content }));
    return left.map((entry) => steerArrived(rows, entry, givenBeside(left, entry)));
  };
  // The one row is accounted for by the message that left, which the remaining entry remembers in
  // beside.
  expect(isRead('look\nok')).toEqual([false]);
  expect(isRead('look\nok', 'ok')).toEqual([true]);
});
