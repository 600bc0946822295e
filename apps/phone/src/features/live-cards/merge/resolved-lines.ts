import type { DiffHunk } from '@ruvo/protocol/live-cards/card-spec';
import type { HunkPick } from '@ruvo/protocol/live-cards/card-values';
import { textOf } from '@ruvo/protocol/values/json-record';

/** Which side a line comes from, or that it was written by hand. */
export type Origin = 'ours' | 'theirs' | 'edit';

export interface ResolvedLine {
  text: string;
  origin: Origin;
}

const side = (hunk: DiffHunk, origin: 'ours' | 'theirs'): ResolvedLine[] =>
  hunk[origin].map((line) => ({ text: textOf(line), origin }));

/** What stands in the file in place of the conflict. */
export function resolvedLines(hunk: DiffHunk, pick: HunkPick): ResolvedLine[] {
  if (pick === 'both') return [...side(hunk, 'ours'), ...side(hunk, 'theirs')];
  if (typeof pick === 'string') return side(hunk, pick);
  const origins = new Map<string, Origin>(
    [...side(hunk, 'theirs'), ...side(hunk, 'ours')].map(({ text, origin }) => [text, origin]),
  );
  return pick.lines.map((text) => ({ text, origin: origins.get(text) ?? 'edit' }));
}

/** Where editing by hand begins. */
export const editSeed = (hunk: DiffHunk, pick: HunkPick | null): string =>
  resolvedLines(hunk, pick ?? 'both')
    .map(({ text }) => text)
    .join('\n');

/** The lines of an edited text. The break at its end begins no line of its own. */
export const editedLines = (text: string): string[] => text.replace(/\n$/, '').split('\n');
