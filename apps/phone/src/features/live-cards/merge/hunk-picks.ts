// What somebody decided for the conflicts of a merge. The picks are the value of the merge's node, by the ids of its hunks.

import type { DiffHunk, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import type { CardValues, HunkPick } from '@ruvo/protocol/live-cards/card-values';
import { listOf, recordOf, textOf } from '@ruvo/protocol/values/json-record';

const picksIn = (values: CardValues, diffId: string): CardValues => {
  const picks = values.get(diffId);
  return picks instanceof Map ? picks : new Map();
};

const editOf = (lines: unknown): HunkPick => ({ choice: 'edit', lines: listOf(lines).map(textOf) });

/** What was picked for the hunk, here or by whoever drew the card. */
export function hunkPick(values: CardValues, diffId: string, hunk: DiffHunk): HunkPick | null {
  const stored = picksIn(values, diffId).get(hunk.id);
  if (stored === 'ours' || stored === 'theirs' || stored === 'both') return stored;
  const { choice, lines } = recordOf(stored);
  if (choice === 'edit') return editOf(lines);
  return hunk.choice === 'edit' ? editOf(hunk.lines) : (hunk.choice ?? null);
}

/** The values once this was picked. */
export const withHunk = (values: CardValues, diffId: string, hunkId: string, pick: HunkPick): CardValues =>
  new Map(values).set(diffId, new Map(picksIn(values, diffId)).set(hunkId, pick));

/** How many of the conflicts are settled. */
export function diffProgress({ id, hunks, resolved }: NodeOf<'diff'>, values: CardValues) {
  const total = hunks.length;
  return { total, done: resolved ? total : hunks.filter((hunk) => hunkPick(values, id, hunk)).length };
}
