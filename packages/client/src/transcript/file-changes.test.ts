/*
 * These tests cover the path of a change record: cleaning what the server sent, pairing it with
 * the answer that made the change, totalling its files and showing its diff. The rest feeds
 * replies and errors through changeActionResult into changeOutcome, as the two are used together
 * to decide the card's next step.
 */
import { expect, it } from 'vitest';
import { OstrelApiError } from '../calls/errors';
import {
  type ChangeRecord,
  changeActionResult,
  changeOutcome,
  changesByTurn,
  changeTotals,
  cleanChanges,
  diffLines,
  realChanges,
} from './file-changes';
import { emptyAnswer, userTurn } from './new-turns';
import type { Turn } from './turns';

const file = { path: 'src/a.ts', added: 2, removed: 1, status: 'modified' as const };

it('keeps the records that can be used', () => {
  // The unknown state falls back to `applied` and the extra field survives. The copy with a date
  // as text is dropped, and so is null.
  const record = { id: 'a', startedAt: 5, files: [file], state: 'odd', extra: 1 };
  expect(cleanChanges([record, { ...record, startedAt: '2026-01-01' }, null])).toEqual([
    { ...record, userText: '', state: 'applied', undoable: true, truncated: false },
  ]);
  expect(cleanChanges('none')).toEqual([]);
});

it('finds the answer that made each change', () => {
  const prompt = (sentAt: number): Turn => ({ ...userTurn('Fix it'), sentAt });
  // The prompt at 5000 is followed by another prompt instead of an answer, so the record from 4900
  // ends up with no turn. The records are listed newest first and their text has different
  // spacing.
  const turns = [prompt(0), emptyAnswer(), prompt(5000), prompt(9000), emptyAnswer()];
  const records = cleanChanges(
    [8500, 4900, 100].map((startedAt) => ({
      id: String(startedAt),
      startedAt,
      files: [],
      userText: ' Fix  it',
    })),
  );
  const byTurn = changesByTurn(turns, records, ({ text, sentAt = null }) => ({ text, at: sentAt }));
  expect([...byTurn].map(([turn, { id }]) => [turn, id])).toEqual([
    [turns[1]?.id, '100'],
    [turns[4]?.id, '8500'],
  ]);
});

it('counts lines and leaves out what tools make for themselves', () => {
  const files = [
    file,
    { ...file, path: 'Node_Modules/x.js' },
    { ...file, binary: true },
    { ...file, added: 0, removed: 0 },
  ];
  expect(realChanges(files)).toEqual([file]);
  expect(changeTotals({ files: [file, { ...file, added: undefined }] } as unknown as ChangeRecord)).toEqual({
    files: 2,
    added: 2,
    removed: 2,
  });
});

it('shows a diff without its headers', () => {
  // After the hunk line, `--- x` and `+++ y` are changed lines, not headers. Doubling the diff
  // checks that a second file's headers are recognised again.
  const diff = 'diff --git a b\nindex 1\n--- a\n+++ b\n@@ -1 +1 @@\n--- x\n+++ y\n\n\\ No newline\n';
  const kinds = ['hunk', 'del', 'add', 'ctx', 'meta'];
  expect(diffLines(diff + diff).map(({ kind }) => kind)).toEqual([...kinds, ...kinds]);
});

/**
 * The 1 among the later ids isn't text and is dropped, which is why the cascade question counts 1.
 */
const refused = (status: number, code: string) =>
  changeActionResult(
    new OstrelApiError(status, code, 'No', { body: { error: { later: ['b', 1], files: ['a'] } } }),
    'undone',
  );

it.each([
  [changeActionResult({ undone: ['a', 1] }, 'undone'), { kind: 'done' }],
  [refused(409, 'conflict'), { kind: 'ask', ask: { kind: 'cascade', count: 1 } }],
  [refused(409, 'changed_since'), { kind: 'ask', ask: { kind: 'force', cascade: false, redo: false } }],
  [refused(409, 'busy'), { kind: 'note', note: 'busy' }],
  [refused(409, 'other'), { kind: 'note', note: 'failed' }],
  [refused(404, 'conflict'), { kind: 'note', note: 'gone' }],
  [changeActionResult(new TypeError('offline'), 'redone'), { kind: 'note', note: 'failed' }],
])('after %j comes %j', (result, outcome) => {
  expect(changeOutcome(result)).toEqual(outcome);
});

it('asks only once about later changes', () => {
  // The attempt already included the later changes, so another conflict ends in a note instead of
  // the same question again.
  expect(changeOutcome(refused(409, 'conflict'), { cascade: true })).toEqual({
    kind: 'note',
    note: 'failed',
  });
});
