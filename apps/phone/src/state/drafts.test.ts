/*
 * Checks the rules of drafts on plain objects, with times passed in as numbers, so no clock is
 * needed. A draft is set, read at a chosen moment, and parsed back from JSON.
 */
import { expect, test } from 'vitest';
import { getDraft, getDraftFiles, parseDrafts, setDraft } from './drafts';

const DAY = 86_400_000;
const file = { id: 'f1', name: 'a.png', mime: 'image/png', size: 3, kind: 'image' };

test('a draft keeps the time of its last real change, and goes with its last character', () => {
  const drafts = setDraft({}, 'chat', 'Hello', 1, [{ ...file, local: '/tmp/a.png' }]);
  expect(drafts).toEqual({ chat: { text: 'Hello', at: 1, files: [file] } });
  // The same object, not an equal one: saving unchanged text at 2 must leave the time at 1.
  expect(setDraft(drafts, 'chat', 'Hello', 2)).toBe(drafts);
  expect(setDraft(drafts, 'chat', ' ', 2)).toEqual({ chat: { text: ' ', at: 2, files: [file] } });
  expect(setDraft(drafts, 'chat', ' ', 2, [])).toEqual({});
});

test('a draft is forgotten after two weeks', () => {
  const drafts = setDraft({}, 'chat', 'Hello', 0, [file]);
  expect(getDraft(drafts, 'chat', 14 * DAY)).toBe('Hello');
  // Exactly fourteen days still count; one millisecond more doesn't.
  expect(getDraft(drafts, 'chat', 14 * DAY + 1)).toBe('');
  expect(getDraftFiles(drafts, 'chat', 14 * DAY + 1)).toEqual([]);
  // Every plain object inherits a `constructor`, which must not pass for a draft.
  expect(getDraft(drafts, 'constructor', 0)).toBe('');
  expect(parseDrafts(JSON.parse(JSON.stringify(drafts)), 14 * DAY)).toEqual(drafts);
  expect(parseDrafts({ ...drafts, broken: { text: 7 }, empty: { text: '', at: 0 } }, 15 * DAY)).toEqual({});
});
