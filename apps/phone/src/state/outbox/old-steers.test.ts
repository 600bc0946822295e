/*
 * Puts stored steer lists under their old keys, runs the takeover twice and checks what reached
 * the outbox. The first run fails at its first read, before it stores or removes anything, so the
 * second must still find every message.
 */
import '#/state/testing/mock-phone';
import { expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { keyValueStore, storage, texts } from '#/state/testing/phone';
import { takeUpOldSteers } from './old-steers';
import { outbox } from './outbox';
import { nextDue } from './outbox-rules';

test('what an earlier version of the app kept for runs waits to be sent, and what was held stays held', async () => {
  storage.slowness = 0;
  beginAccount();
  const steer = (id: string, state: string) => ({ id, sessionId: 'rome', text: id, state, sentAt: 5 });
  texts.set('ostrel.steers.rome', JSON.stringify([steer('Book it', 'held'), steer('By train', 'queued')]));
  // This record has no text, so no outbox entry comes of it, yet its key has to go as well.
  texts.set('ostrel.steers.oslo', '[{"id":"odd"}]');
  vi.spyOn(keyValueStore, 'get').mockRejectedValueOnce(new Error('The disk is busy.'));
  await takeUpOldSteers().catch(() => {});
  await takeUpOldSteers();
  expect(outbox.all()).toMatchObject([
    { id: 'Book it', sessionId: 'rome', text: 'Book it', steer: { state: 'held' } },
    { id: 'By train', createdAt: 5, steer: { state: 'queued' } },
  ]);
  // `Book it` stands first but is held, so it doesn't block `By train`, which is due from 5 on.
  expect(nextDue(outbox.all(), 'rome', 9)?.id).toBe('By train');
  expect([...texts.keys()].filter((key) => key.startsWith('ostrel.steers.'))).toEqual([]);
});
