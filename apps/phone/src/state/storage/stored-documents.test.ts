/*
 * Exercises the shared documents on a storage made of a Map, whose entries can be limited in size.
 * The tests change or load a list of texts, then compare what the view shows, what a change
 * resolves to and what the Map holds. Creating new documents on the same Map plays the next run of
 * the app, which knows only what was really written.
 */
import { isText, listOf } from '@ruvo/protocol/values/json-record';
import { expect, test, vi } from 'vitest';
import { createDocuments, type DocumentHost } from './stored-documents';

const textsIn = (stored: unknown) => listOf(stored).filter(isText);
/**
 * Makes a new list, because an update runs several times: for the view, and again on what the
 * storage turns out to hold. Changing the list in place could add the item twice.
 */
const add = (item: string) => (list: string[]) => [...list, item];

function setUp(texts = new Map<string, string>()) {
  let room = Number.POSITIVE_INFINITY;
  const host = {
    texts: {
      get: async (key) => texts.get(key) ?? null,
      set: async (key, text) => {
        // The limit holds for each entry alone, not for their sum, and counts the JSON: a list
        // with only "first text" takes 14 characters.
        if (text.length > room) throw new Error('QuotaExceededError');
        texts.set(key, text);
      },
      keys: async () => [...texts.keys()],
      removeMany: async (keys) => {
        for (const key of keys) texts.delete(key);
      },
    },
    peers: {},
    makeRoom: vi.fn(async () => {}),
    onUnsaved: vi.fn(),
  } satisfies DocumentHost;
  const documents = createDocuments(host);
  const list = documents.document('list', { parse: textsIn });
  const setRoom = (characters: number) => {
    room = characters;
  };
  return { texts, host, documents, list, setRoom };
}

// The view starts from an empty list and so shows only the new item. The update then runs again on
// what was read, which is why `before` holds an item that the view had not shown.
test('a change made before the stored document was read joins it', async () => {
  const { list, texts } = setUp(new Map([['list', '["stored"]']]));
  const changed = list.change(add('new'));
  expect(list.view.getState()).toEqual(['new']);
  expect(await changed).toEqual({ before: ['stored'], after: ['stored', 'new'] });
  expect(texts.get('list')).toBe('["stored","new"]');

  const heard = vi.fn();
  list.view.subscribe(heard);
  await list.change(add('last'));
  // Once, when the change is made. After the write the view is worked out again, but to an equal
  // list.
  expect(heard).toHaveBeenCalledOnce();
});

test('a change that another one leads to comes after it', async () => {
  const { list } = setUp();
  let second: unknown;
  // It stops listening first, since the second change notifies as well and would lead to another,
  // without end.
  const end = list.view.subscribe(() => {
    end();
    second = list.change(add('second'));
  });
  expect(await list.change(add('first'))).toEqual({ before: [], after: ['first'] });
  expect(await second).toEqual({ before: ['first'], after: ['first', 'second'] });
});

test('what is typed faster than the phone stores is written together, and never before another document', async () => {
  const { list, documents, host } = setUp();
  const other = documents.document('other', { parse: textsIn });
  const written = vi.spyOn(host.texts, 'set');
  // Storing begins only after this synchronous code, so a, b and c share a batch. The change to
  // the other document ends that, and d gets a batch of its own behind it.
  const changed = ['a', 'b', 'c'].map((text) => list.change(add(text)));
  void other.change(add('x'));
  changed.push(list.change(add('d')));
  expect((await Promise.all(changed)).map(({ before }) => before.join(''))).toEqual(['', 'a', 'ab', 'abc']);
  expect(written.mock.calls).toEqual([
    ['list', '["a","b","c"]'],
    ['other', '["x"]'],
    ['list', '["a","b","c","d"]'],
  ]);
});

test('a document that joins after the others were read is read, too', async () => {
  const { documents } = setUp(new Map([['late', '["stored"]']]));
  await documents.load();
  const late = documents.document('late', { parse: textsIn });
  await vi.waitFor(() => expect(late.view.getState()).toEqual(['stored']));
});

test('what is stored shows at once, however long another tab holds the lock', async () => {
  const { host } = setUp(new Map([['list', '["stored"]']]));
  // This lock is never granted, so nothing in line runs and `load` never settles. Only the early
  // look, which reads outside the line, can fill the view.
  const documents = createDocuments({ ...host, peers: { exclusively: () => new Promise(() => {}) } });
  const list = documents.document('list', { parse: textsIn });
  void documents.load();
  await vi.waitFor(() => expect(list.view.getState()).toEqual(['stored']));
});

test('a full storage makes room once; what then finds none is told of and stored with a later change', async () => {
  const { list, texts, host, setRoom } = setUp();
  // The first list needs 14 characters: too many for 10, but not for the 20 that the retry finds.
  // With "second" it needs 23, and by then `makeRoom` frees nothing more.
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

/** Begins anew with what is stored. */
async function storedList(texts: Map<string, string>) {
  const { list } = setUp(texts);
  await list.ready();
  return list.view.getState();
}

const longestIn = (texts: Map<string, string>) =>
  Math.max(...[...texts.values()].map(({ length }) => length));

test('a long text stands in entries of its own, which stay as they are until it goes', async () => {
  const { list, texts } = setUp();
  // Cut into pieces, it loses neither half an emoji nor what ends a text elsewhere.
  const long = `${'x'.repeat(199_999)}🙂\0${'y'.repeat(200_000)}`;
  // With 400,002 characters the text makes three pieces of at most 200,000. The first cut falls
  // between the two halves of the emoji, which JSON writes as escapes.
  await list.change(add(long));
  const pieces = [...texts].filter(([key]) => key !== 'list');
  await list.change(add('short'));
  expect(longestIn(texts)).toBeLessThan(300_000);
  expect([...texts]).toEqual(expect.arrayContaining(pieces));
  expect(await storedList(texts)).toEqual([long, 'short']);

  // None of these is over 10,000 characters, so none is stored apart. Together they exceed
  // 450,000, so the document itself is cut.
  const many = Array.from({ length: 50 }, (_, index) => String(index).padEnd(9000));
  await list.change(() => many);
  expect(longestIn(texts)).toBeLessThan(300_000);
  expect(await storedList(texts)).toEqual(many);

  await list.change(() => ['short']);
  expect([...texts]).toEqual([['list', '["short"]']]);
});

test('a text that finds no room keeps no other from being safe', async () => {
  const { list, texts, host, setRoom } = setUp();
  const long = 'x'.repeat(20_000);
  // The long text needs 20,002 characters and is left out of what is written. Its update is kept,
  // so it takes its first place again once there is room.
  setRoom(10_000);
  await list.change(add(long));
  await list.change(add('short'));
  expect(host.onUnsaved).toHaveBeenCalledOnce();
  expect(await storedList(texts)).toEqual(['short']);

  setRoom(100_000);
  await list.change(add('last'));
  expect(await storedList(texts)).toEqual([long, 'short', 'last']);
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

  const long = 'x'.repeat(20_000);
  await list.change(() => [long]);
  await documents.clear();
  expect(texts.size).toBe(0);
  // The same text again: if its old keys were still remembered, the document would name pieces
  // that the clear has removed.
  await list.change(() => [long]);
  expect(await storedList(texts)).toEqual([long]);
});
