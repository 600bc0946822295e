/*
 * Drives the chat list's functions and reads the outcome from the store, the outbox and the chat
 * cache, while spies answer for the server. The tests cover the order of rows, what a refused
 * change takes back, and what becomes of a deleted chat's turns and unsent messages. Nothing
 * empties `deletedHere` between tests, so a chat that one test deletes here for good stays deleted
 * for `upsertSession` in later ones.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { outbox } from '#/state/outbox/outbox';
import { newEntry } from '#/state/outbox/outbox-rules';
import { CHAT_CACHE_PREFIX, cacheStore } from '#/state/storage/local-stores';
import {
  chatDeleted,
  checkChat,
  checkUnlisted,
  deleteChat,
  isDeleted,
  renameChat,
  upsertSession,
} from './chat-list';

const row = (id: string, last_active: number, title = id): SessionRow => ({ id, title, last_active });
const titles = () => getState().sessions.map(({ title }) => title);
const refusal = new OstrelApiError(409, 'conflict', 'No');

beforeEach(async () => {
  beginAccount();
  for (const { id } of outbox.all()) await outbox.discard(id);
  // Set directly, past the check in `upsertSession`, so 'a' is listed again even after a test has
  // deleted it.
  setState({ sessions: [row('a', 30), row('b', 20), row('c', 10)] });
});

// At 20, 'c' goes ahead of 'b', which has the same time; at 40, 'b' then moves to the front.
// `placeSession` takes in background rows too, so it is `setSessions` that must leave 'e' out.
test('a chat takes its place by time, ahead of others of the same time', () => {
  upsertSession(row('c', 20, 'moved'));
  upsertSession(row('d', 5));
  upsertSession(row('b', 40));
  expect(titles()).toEqual(['b', 'a', 'moved', 'd']);
  upsertSession({ ...row('e', 50), background: true });
  expect(titles()).not.toContain('e');
});

test('a refused change takes back itself alone', async () => {
  vi.spyOn(ostrel, 'renameSession').mockImplementation(async () => {
    // Lets the check of 'Rome' run before the news of 'c' arrives.
    await Promise.resolve();
    upsertSession(row('c', 99, 'news'));
    throw refusal;
  });
  const renamed = renameChat('a', 'Rome');
  expect(titles()).toEqual(['Rome', 'b', 'c']);
  await expect(renamed).rejects.toBe(refusal);
  // Only the title of 'a' went back: restoring the whole former list would have lost 'news'.
  expect(titles()).toEqual(['news', 'a', 'b']);

  vi.spyOn(ostrel, 'deleteSession').mockRejectedValue(refusal);
  const deleted = deleteChat('a');
  expect(titles()).toEqual(['news', 'b']);
  await expect(deleted).rejects.toBe(refusal);
  expect(titles()).toEqual(['news', 'a', 'b']);

  // When the chat is already gone, `deleteChat` resolves and the row stays away. `messagesPage`
  // must fail as well, since the look asks it.
  const gone = new OstrelApiError(404, 'not_found', 'Gone.');
  for (const call of ['deleteSession', 'messagesPage'] as const)
    vi.spyOn(ostrel, call).mockRejectedValue(gone);
  await deleteChat('a');
  expect(titles()).toEqual(['news', 'b']);
});

// The last column is what the outbox still holds: nothing after a deletion here, but both
// messages, failed and without a chat, after one elsewhere.
test.each([
  ['here', 'a', deleteChat, []],
  [
    'on another device',
    'b',
    chatDeleted,
    [
      { sessionId: null, text: 'unsent', state: 'failed' },
      { sessionId: null, text: 'for its run', state: 'failed' },
    ],
  ],
])('a chat that is deleted %s takes its turns along', async (_, id, remove, waiting) => {
  vi.spyOn(ostrel, 'deleteSession').mockResolvedValue(undefined);
  await cacheStore.set(CHAT_CACHE_PREFIX + id, ['turn']);
  await outbox.enqueue(newEntry({ id: 'm', sessionId: id, text: 'unsent' }));
  await outbox.enqueue(newEntry({ id: 's', sessionId: id, text: 'for its run', steer: { state: 'held' } }));
  await remove(id);
  // Neither function waits for the outbox's work that it starts.
  await outbox.refresh();
  await outbox.refresh();
  expect(titles()).not.toContain(id);
  expect(await cacheStore.get(CHAT_CACHE_PREFIX + id)).toBeNull();
  expect(outbox.all()).toMatchObject(waiting);
});

test('every chat that another device deleted stays away, whatever is still heard of it', async () => {
  const gone = [row('x', 50), row('y', 40)];
  setState({ sessions: [...gone, row('z', 10)] });
  for (const { id } of gone) chatDeleted(id);
  for (const row of gone) upsertSession(row);
  vi.spyOn(ostrel, 'renameSession').mockRejectedValue(new OstrelApiError(404, 'not_found', 'Gone.'));
  // 'x' has no row, so the failed rename has none to restore.
  await expect(renameChat('x', 'Rome')).rejects.toThrow('Gone.');
  expect(titles()).toEqual(['z']);
  expect(['x', 'y', 'z'].map((id) => isDeleted(id))).toEqual([true, true, false]);
});

test('of the chats that left the list, only those lose their turns that the server has no more', async () => {
  vi.spyOn(ostrel, 'messagesPage').mockImplementation(async (id) => {
    if (id === 'd') throw new OstrelApiError(404, 'not_found', 'Gone');
    return { rows: [], more: false };
  });
  const gone = [row('c', 10), row('d', 5)];
  for (const { id } of gone) await cacheStore.set(CHAT_CACHE_PREFIX + id, ['turn']);
  await outbox.enqueue(newEntry({ id: 'm', sessionId: 'd', text: 'unsent' }));
  // Both left the list, but only 'd' answers 404, so 'c' keeps its turns.
  await checkUnlisted([row('a', 30), ...gone], [row('a', 30)]);
  const kept = gone.map(({ id }) => cacheStore.get(CHAT_CACHE_PREFIX + id));
  expect(await Promise.all(kept)).toEqual([['turn'], null]);
  await vi.waitFor(() => expect(outbox.all()).toMatchObject([{ text: 'unsent', state: 'failed' }]));
});

test('a chat that this account never had wasn’t deleted, and what was written for it stays', async () => {
  vi.spyOn(ostrel, 'messagesPage').mockRejectedValue(new OstrelApiError(404, 'not_found', 'No such chat.'));
  await outbox.enqueue(newEntry({ id: 'm', sessionId: 'foreign', text: 'unsent' }));
  // 'foreign' isn't in the list, so the server's own words become the reason; 'c' is, and gets the
  // fixed text.
  await checkChat('foreign');
  await checkChat('c');
  const { deletedElsewhere } = getState();
  expect(['foreign', 'c'].map((id) => deletedElsewhere.get(id))).toEqual([
    'No such chat.',
    'This chat was deleted on another device.',
  ]);
  await vi.waitFor(() =>
    expect(outbox.all()).toMatchObject([{ text: 'unsent', sessionId: null, lastError: 'No such chat.' }]),
  );
});

test('a saved title keeps what the answer doesn’t say', async () => {
  upsertSession({ ...row('e', 99), source: 'voice' });
  vi.spyOn(ostrel, 'renameSession').mockResolvedValue({ id: 'e', title: 'Rome' });
  // The server's title without the space wins, while `source` and the time come from the row.
  await renameChat('e', ' Rome');
  expect(getState().sessions[0]).toEqual({ ...row('e', 99, 'Rome'), source: 'voice' });
});
