/*
 * Checks drafts in two ways. The pure functions get plain objects and made-up times, so results
 * can be compared exactly, and `toBe` proves that nothing was copied when nothing changed. The
 * others go through the one shared drafts document and the one outbox, and look at the view or at
 * the stored JSON. That state outlives a test, so a test either uses its own chat name or first
 * overwrites what an earlier one left under "new".
 */
import '#/state/testing/mock-phone';
import { expect, test, vi } from 'vitest';
import { clearTrustData } from '#/state/storage/trust-stores';
import { keyValueStore, texts } from '#/state/testing/phone';
import {
  adoptDraft,
  beginEdit,
  draftKey,
  draftText,
  editKey,
  endEdit,
  endEmptyEdits,
  getDraft,
  getDraftFiles,
  moveDraft,
  parseDrafts,
  readDraft,
  rescueDraft,
  returnEdit,
  sendDraft,
  setDraft,
  settleSent,
  writeDraft,
} from './drafts';
import { outbox } from './outbox';
import { newEntry, parseQueue } from './outbox-rules';

/**
 * Has all five fields that a stored file needs: a file that lacks one is dropped when the draft is
 * kept or parsed.
 */
const file = { id: 'f1', name: 'a.png', mime: 'image/png', size: 3, kind: 'image' };

test('a draft keeps the time of its last real change, and goes with its last character', () => {
  const drafts = setDraft({}, 'chat', 'Hello', 1, [{ ...file, local: '/tmp/a.png' }]);
  expect(drafts).toEqual({ chat: { text: 'Hello', at: 1, files: [file] } });
  // Same text and same file ids give back the same object, so the time stays 1 although 2 was
  // passed.
  expect(setDraft(drafts, 'chat', 'Hello', 2)).toBe(drafts);
  expect(setDraft(drafts, 'chat', ' ', 2)).toEqual({ chat: { text: ' ', at: 2, files: [file] } });
  // An empty list takes the files away, while leaving the argument out, as above, keeps them.
  expect(setDraft(drafts, 'chat', '', 2, [])).toEqual({});
});

test('a draft stays whole, however long it is', () => {
  // 16 characters times 6000 make 96,000.
  const text = 'Word after word '.repeat(6000);
  const drafts = setDraft({}, 'chat', text, 0);
  expect(getDraft(parseDrafts(JSON.parse(JSON.stringify(drafts))), 'chat')).toBe(text);
});

test('the draft of a deleted chat waits in the next new one', () => {
  const drafts = setDraft(setDraft({}, 'new', 'First', 1), 'gone', 'Second', 2, [file]);
  // The text that was there comes first, and the time is that of the draft that moved: 2, not 1.
  expect(moveDraft(drafts, 'gone', 'new')).toEqual({ new: { text: 'First\nSecond', at: 2, files: [file] } });
  expect(moveDraft(drafts, 'other', 'new')).toBe(drafts);
});

test('what somebody made of a sent message is not lost with its chat', async () => {
  writeDraft(editKey('deleted', '7'), 'In better words');
  // The edit is kept under "deleted/7", so it is found by the chat's prefix though the chat has no
  // draft itself.
  rescueDraft('deleted');
  expect(await readDraft(draftKey())).toBe('In better words');
  writeDraft(draftKey(), '');
});

/** The message of the chat that is being edited, as every screen and tab sees it once all changes are stored. */
async function isEdited(chat: string, id?: string) {
  const stored = () => JSON.parse(texts.get('ostrel.drafts.v1') ?? '{}');
  // A new value for every call: an earlier one would already be stored, and the poll would end
  // before the latest changes are.
  const last = String(Math.random());
  writeDraft('last', last);
  await expect.poll(() => stored().last?.text).toBe(last);
  expect(stored()[chat]?.editing).toBe(id);
}

test('an edit whose text was emptied ends with the last screen of its chat', async () => {
  // Two registrations stand for two screens. The edit has to outlast the first one's end.
  const leave = [outbox.registerChat('edited'), outbox.registerChat('edited')];
  beginEdit('edited', '7', { text: 'Hello' });
  for (const end of leave) {
    writeDraft(editKey('edited', '7'), '');
    await endEmptyEdits();
    await isEdited('edited', '7');
    end();
  }
  await endEmptyEdits();
  await isEdited('edited', undefined);
});

test('edits that come back are taken up one after the other, once nothing else is being written', async () => {
  // Any draft's time is later than this, so "Something else" counts as written after the edit was
  // sent, and the edit has to wait.
  const before = -1;
  writeDraft('busy', 'Something else');
  returnEdit('busy', '7', { text: 'Better' }, before);
  await isEdited('busy', undefined);
  void sendDraft('busy', async () => {});
  await isEdited('busy', '7');
  returnEdit('busy', '9', { text: 'Later' }, before);
  await isEdited('busy', '7');
  // Emptied first, because ending an edit moves its text into the chat's own draft. "Better" would
  // then stand there and keep 9 from being taken up.
  writeDraft(editKey('busy', '7'), '');
  endEdit('busy', '7');
  await isEdited('busy', '9');
  expect(draftText(editKey('busy', '9'))).toBe('Later');
});

/** Somebody has sent the first message of a new chat, and writes on. */
function beginChat(chat: string) {
  adoptDraft(chat);
  void outbox.enqueue(newEntry({ id: chat, sessionId: null, text: 'Hello', opening: { id: chat } }));
  writeDraft(chat, 'Half a thought');
  writeDraft(draftKey(), 'For the next chat');
}

test('what is typed in a new chat follows it to its id, and the next new chat keeps its own', () => {
  beginChat('new-1');
  // The message keeps its id and gains a chat id. The listener on the outbox sees that no message
  // is left under "new-1" and moves the draft to "chat-1".
  void outbox.bindChat('new-1', 'chat-1');
  expect([draftText('chat-1'), draftText('new-1'), draftText(draftKey())]).toEqual([
    'Half a thought',
    '',
    'For the next chat',
  ]);
});

test('a new chat whose messages are taken back leaves nothing behind', () => {
  beginChat('new-2');
  void outbox.discard('new-2');
  expect(draftText(draftKey())).toBe('For the next chat\nHalf a thought');
});

test('what is written for a class is in no other new chat, also when its first message is taken back', () => {
  // JSON leaves out what is undefined, so the key is the same as for `{ classId: '7b' }` alone:
  // "new-%7B%22classId%22%3A%227b%22%7D".
  const draft = draftKey(null, { classId: '7b', setId: undefined });
  writeDraft(draftKey(), '');
  writeDraft(draft, 'Half a thought');
  expect(draftText(draftKey())).toBe('');
  adoptDraft('new-4', draft);
  void outbox.enqueue(newEntry({ id: 'm', sessionId: null, text: 'Hello', opening: { id: 'new-4', draft } }));
  expect([draftText('new-4'), draftText(draft)]).toEqual(['Half a thought', '']);
  // With the message gone there is no chat id to follow, so the draft returns to the key in its
  // opening, and not to "new".
  void outbox.discard('m');
  expect([draftText(draft), draftText(draftKey())]).toEqual(['Half a thought', '']);
});

test('a sign-out leaves no draft of a chat that never came to be', async () => {
  beginChat('new-3');
  await outbox.refresh();
  await clearTrustData();
  // Both are read, since a draft whose unsent chat leaves the queue moves to "new" and could
  // survive there.
  expect([draftText('new-3'), draftText(draftKey())]).toEqual(['', '']);
});

test('a draft is read back as it was, however old it is', () => {
  const drafts = setDraft({}, 'chat', 'Hello', 0, [file]);
  expect([getDraft(drafts, 'chat'), getDraftFiles(drafts, 'chat')]).toEqual(['Hello', [file]]);
  expect(getDraft(drafts, 'constructor')).toBe('');
  // One has a text that is no string, the other has nothing in it: parsing drops both. A time of 0
  // is a valid one.
  const stored = { ...drafts, broken: { text: 7 }, empty: { text: '', at: 0 } };
  expect(parseDrafts(JSON.parse(JSON.stringify(stored)))).toEqual(drafts);
});

test('a text that was sent is found again after a restart, unless the outbox has it', async () => {
  const stored = (key: string) => JSON.parse(texts.get(key) ?? 'null');
  const afterRestart = () => {
    const drafts = parseDrafts(stored('ostrel.drafts.v1'));
    return getDraft(settleSent(drafts, parseQueue(stored('ostrel.outbox.v1'))), 'chat');
  };
  // Taken before the spy is set, or the mock would call itself.
  const { set } = keyValueStore;
  const full = vi.spyOn(keyValueStore, 'set').mockImplementation(async (key, text) => {
    if (key.includes('outbox')) throw new Error('QuotaExceededError');
    await set(key, text);
  });
  for (const text of ['One', 'Two']) {
    writeDraft('chat', text);
    void sendDraft('chat', () => outbox.enqueue(newEntry({ id: text, sessionId: 'chat', text })));
  }
  writeDraft('chat', 'Three');
  await outbox.refresh();
  expect(await readDraft('chat')).toBe('Three');
  // "One" and "Two" are still marked as sent, but the stored outbox has neither, so they come back
  // in order before what was typed last.
  expect(afterRestart()).toBe('One\nTwo\nThree');

  full.mockRestore();
  await outbox.refresh();
  await outbox.refresh();
  expect(afterRestart()).toBe('Three');
});

test('files that were sent come back with their text', () => {
  const sent = [
    { text: ' With a file ', files: [file] },
    { text: '', files: [file] },
  ];
  const drafts = parseDrafts({ chat: { text: 'Next', at: 1, sent } });
  // Matches the first sent message, whose text is trimmed for the comparison. The second has no
  // text and isn't waiting, so its file returns.
  const waiting = newEntry({ id: 'm', sessionId: 'chat', text: 'With a file', files: [file] });
  expect(settleSent(drafts, [waiting])).toEqual({ chat: { text: 'Next', at: 1, files: [file] } });
  // Without its file the message matches neither. Both come back with the same file, which stands
  // there once.
  expect(settleSent(drafts, [{ ...waiting, files: [] }]).chat?.files).toEqual([file]);
});

test('an app that ends while it stores a message has it in one place', async () => {
  const written: string[] = [];
  const { set } = keyValueStore;
  vi.spyOn(keyValueStore, 'set').mockImplementation(async (key, text) => {
    written.push(key);
    await set(key, text);
  });
  writeDraft('chat', 'Once');
  await outbox.refresh();
  // Forgets the writes up to here, so that the list begins with those of the sending.
  written.length = 0;
  await sendDraft('chat', () => outbox.enqueue(newEntry({ id: 'once', sessionId: 'chat', text: 'Once' })));
  // The draft is marked as sent before the outbox stores the message. In the other order, an end
  // between the two would leave the text in both. Forgetting the mark is a later write, so the
  // list is cut at two.
  expect(written.slice(0, 2)).toEqual(['ostrel.drafts.v1', 'ostrel.outbox.v1']);
});
