import '#/state/testing/mock-phone';
import { expect, test, vi } from 'vitest';
import { homework } from './homework';
import type { Pages } from './kept-pages';

vi.mock('#/design/overlays/toast', () => ({ toast: () => {} }));

const photo = (uri: string) => ({ uri, w: 3, h: 4, mime: 'image/jpeg' });

function played() {
  const log: string[] = [];
  const account = new AbortController();
  const on: Record<string, () => void> = {};
  const work = homework('essay', {
    pages: { shots: [], matches: null },
    account: account.signal,
    keep: (_before: Pages, now: Pages) => now,
    sendPhoto: async (_token, { uri }) => {
      log.push(uri);
      on[uri]?.();
      return `item-${uri}`;
    },
    calls: {
      createCapture: async ({ kind }) => ({ id: kind, token: 'token' }),
      capture: async () => ({
        items: ['c', 'b', 'a'].map((uri) => ({ id: `item-${uri}`, blob: `blob-${uri}` })),
      }),
      submit: async (_id, { pages }) => {
        log.push(pages.map(({ blob, questionIds }) => `${blob}:${questionIds.join('+')}`).join(' '));
      },
      submissions: async () => [],
      closeCapture: async () => {},
    },
  });
  for (const uri of ['a', 'b', 'c']) work.add(photo(uri));
  work.match(['1', '2', '3', '4', '5']);
  return { work, log, on, account };
}

test('pages are handed in one after the other, and stay when that fails', async () => {
  const { work, log, on } = played();
  work.toggle(2, '1');
  on.c = () => {
    throw new Error('refused');
  };
  await expect(work.submit()).rejects.toThrow('refused');
  expect(work.state.getState()).toMatchObject({ progress: null, shots: [{ uri: 'a' }, {}, {}] });
  delete on.c;
  log.length = 0;
  // What is on its way doesn't change any more.
  on.b = () => work.toggle(0, '1');
  expect(await Promise.all([work.submit(), work.submit()])).toEqual([true, false]);
  expect(log).toEqual(['a', 'b', 'c', 'blob-a:1+2 blob-b:3+4 blob-c:5+1']);
  expect(await work.submit()).toBe(false);
});

test('nobody hands in the pages of an account that has ended', async () => {
  const { work, log, on, account } = played();
  on.c = () => account.abort();
  await expect(work.submit()).rejects.toThrow('The account has ended.');
  expect(log).toEqual(['a', 'b', 'c']);
});
