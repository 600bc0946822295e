/*
 * Checks how picks are read, stored and counted, and how a pick turns into lines and into text for
 * the editor. The cases share one small conflict and feed it stored values of unknown shape, since
 * what lies in the card's values need not be a valid pick.
 */
import type { DiffHunk, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import type { HunkPick } from '@ruvo/protocol/live-cards/card-values';
import { expect, test } from 'vitest';
import { diffProgress, hunkPick, withHunk } from './hunk-picks';
import { editedLines, editSeed, resolvedLines } from './resolved-lines';

/**
 * The line "milk" stands on both sides on purpose: it shows which side wins when a written line
 * matches both.
 */
const hunk = (changes: Partial<DiffHunk> = {}): DiffHunk => ({
  id: 'h',
  ours: ['tea', 'milk'],
  theirs: ['milk', 'coffee'],
  ...changes,
});
const edit = (...lines: string[]): HunkPick => ({ choice: 'edit', lines });
const stored = (pick: unknown) => new Map([['merge', new Map([['h', pick]])]]);

// A valid stored pick goes before the card's own choice. Anything else stored, such as "mine",
// counts as nothing, and the card's choice applies. Lines that are no list become an empty list,
// and a null line becomes an empty one.
test.each<[what: string, pick: unknown, own: Partial<DiffHunk>, found: HunkPick | null]>([
  ['what was picked', 'theirs', { choice: 'ours' }, 'theirs'],
  ['what was written', edit('x'), {}, edit('x')],
  ['lines that are none', { choice: 'edit', lines: 'x' }, {}, edit()],
  ['an unknown word', 'mine', { choice: 'both' }, 'both'],
  ['nothing', undefined, {}, null],
  ['nothing, where the card brings lines', undefined, { choice: 'edit', lines: ['x', null] }, edit('x', '')],
  ['nothing, where the card forgot the lines', undefined, { choice: 'edit' }, edit()],
])('a conflict is settled by its pick or the card’s own: %s', (_, pick, own, found) => {
  expect(hunkPick(stored(pick), 'merge', hunk(own))).toEqual(found);
});

test('a pick leaves everything else as it is', () => {
  const before = stored('ours');
  // On a plain object, "constructor" would already be found as something inherited. In a Map it is
  // a key like others.
  const after = withHunk(before, 'merge', 'constructor', 'both');
  expect(after.get('merge')).toEqual(
    new Map([
      ['h', 'ours'],
      ['constructor', 'both'],
    ]),
  );
  expect(before).toEqual(stored('ours'));
  // A stored value that is no Map is replaced by a new one instead of failing.
  expect(withHunk(new Map([['merge', 'nonsense']]), 'merge', 'h', 'ours')).toEqual(before);
});

test('an edit without lines settles a conflict, and a merge that is over has none', () => {
  const node: NodeOf<'diff'> = {
    type: 'diff',
    id: 'merge',
    file: 'list.md',
    hunks: [hunk(), hunk({ id: 'b', choice: 'edit' }), hunk({ id: 'c' })],
  };
  // Nothing is stored, so just "b" counts, through its own choice. Its edit has no lines, but it
  // is still an object and so not taken for unsettled.
  expect(diffProgress(node, new Map())).toEqual({ done: 1, total: 3 });
  expect(diffProgress(node, stored('both'))).toEqual({ done: 2, total: 3 });
  expect(diffProgress({ ...node, resolved: true }, new Map())).toEqual({ done: 3, total: 3 });
});

// Written lines are matched by their exact text. "milk" is found on both sides and goes to ours,
// "Milk" differs in one letter and counts as written by hand, and so does the empty line.
test.each<[pick: HunkPick, lines: string]>([
  ['ours', 'ours tea, ours milk'],
  ['both', 'ours tea, ours milk, theirs milk, theirs coffee'],
  [edit('coffee', 'milk', 'Milk', ''), 'theirs coffee, ours milk, edit Milk, edit '],
  [edit(), ''],
])('every line tells where it comes from: %j', (pick, lines) => {
  const shown = resolvedLines(hunk(), pick).map(({ text, origin }) => `${origin} ${text}`);
  expect(shown.join(', ')).toBe(lines);
});

test('editing begins with what is there, and ends without a line too many', () => {
  expect(editSeed(hunk(), null)).toBe('tea\nmilk\nmilk\ncoffee');
  expect(editSeed(hunk(), edit('a', ''))).toBe('a\n');
  // One break at the end is dropped, not all: "a", break, break gives "a" and an empty line. An
  // empty text gives one empty line, not none.
  expect(['a\n', 'a\n\n', ''].map(editedLines)).toEqual([['a'], ['a', ''], ['']]);
});
