import { expect, test } from 'vitest';
import { homework } from './homework';

const photo = (uri: string) => ({ uri, w: 3, h: 4, mime: 'image/jpeg' });

test('pages are handed in one after the other, and stay when that fails', async () => {
  const log: string[] = [];
  let failsAt = 'c';
  const work = homework('essay', {
    read: async ({ uri }) => uri,
    calls: {
      createCapture: async ({ kind }) => ({ id: kind, token: 'token' }),
      captureUpload: async (_token, uri) => {
        log.push(String(uri));
        if (uri === failsAt) throw new Error('refused');
        return { itemId: `item-${uri}` };
      },
      capture: async () => ({
        items: ['c', 'b', 'a'].map((uri) => ({ id: `item-${uri}`, blob: `blob-${uri}` })),
      }),
      submit: async (_id, { pages }) => {
        log.push(pages.map(({ blob, questionIds }) => `${blob}:${questionIds.join('+')}`).join(' '));
      },
      closeCapture: async () => {},
    },
  });
  for (const uri of ['a', 'b', 'c']) work.add(photo(uri));
  work.match(['1', '2', '3', '4', '5']);
  work.toggle(2, '1');
  await expect(work.submit()).rejects.toThrow('refused');
  expect(work.state.getState()).toMatchObject({ progress: null, shots: [{ uri: 'a' }, {}, {}] });
  failsAt = '';
  log.length = 0;
  expect(await Promise.all([work.submit(), work.submit()])).toEqual([true, false]);
  expect(log).toEqual(['a', 'b', 'c', 'blob-a:1+2 blob-b:3+4 blob-c:5+1']);
});
