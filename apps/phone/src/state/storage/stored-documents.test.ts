import { expect, test, vi } from 'vitest';
import { createDocuments, type DocumentHost } from './stored-documents';

const listOf = (stored: unknown) => (Array.isArray(stored) ? (stored as string[]) : []);
const add = (item: string) => (list: string[]) => [...list, item];

function setUp(texts = new Map<string, string>()) {
  let room = Number.POSITIVE_INFINITY;
  const host = {
    texts: {
      get: async (key) => texts.get(key) ?? null,
      set: async (key, text) => {
        if (text.length > room) throw new Error('QuotaExceededError');
        texts.set(key, text);
      },
      removeMany: async (keys) => {
        for (const key of keys) texts.delete(key);
      },
    },
    peers: {},
    makeRoom: vi.fn(async () => {}),
    onUnsaved: vi.fn(),
  } satisfies DocumentHost;
  const documents = createDocuments(host);
  const list = documents.document('list', { parse: listOf });
  const setRoom = (characters: number) => {
    room = characters;
  };
  return { texts, host, documents, list, setRoom };
}

test('a change made before the stored document was read joins it', async () => {
  const { list, texts } = setUp(new Map([['list', '["stored"]']]));
  const changed = list.change(add('new'));
  expect(list.view.getState()).toEqual(['new']);
  expect(await changed).toEqual({ before: ['stored'], after: ['stored', 'new'] });
  expect(texts.get('list')).toBe('["stored","new"]');

  const heard = vi.fn();
  list.view.subscribe(heard);
  await list.change(add('last'));
  expect(heard).toHaveBeenCalledOnce();
});

test('a full storage makes room once; what then finds none is told of and stored with a later change', async () => {
  const { list, texts, host, setRoom } = setUp();
  setRoom(10);
  host.makeRoom.mockImplementationOnce(async () => setRoom(20));
  await list.change(add('first text'));
  expect(texts.get('list')).toBe('["first text"]');
  expect(host.onUnsaved).not.toHaveBeenCalled();

  await list.change(add('second'));
  await list.change(add('third'));
  expect(list.view.getState()).toEqual(['first text', 'second', 'third']);
  expect(texts.get('list')).toBe('["first text"]');
  expect(host.onUnsaved).toHaveBeenCalledOnce();

  setRoom(100);
  await list.change(add('fourth'));
  expect(texts.get('list')).toBe('["first text","second","third","fourth"]');
});

test('nothing that was under way survives a clear', async () => {
  const { list, texts, documents } = setUp(new Map([['list', '["stored"]']]));
  const load = documents.load();
  const changed = list.change(add('late'));
  await documents.clear();
  await Promise.all([load, changed]);
  expect(list.view.getState()).toEqual([]);
  expect(texts.size).toBe(0);
  await list.change(add('next'));
  expect(texts.get('list')).toBe('["next"]');
});
