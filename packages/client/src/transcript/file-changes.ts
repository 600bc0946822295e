// The files that each run changed: the server's records, the turns that they belong to, and what an undo came
// to.

import { isRecord, isText, type JsonRecord, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { type Prompt, pairByPrompt, promptsOf } from './pair-runs';
import type { MessageRow, Turn } from './turns';

export interface ChangedFile {
  path: string;
  added: number;
  removed: number;
  status: 'added' | 'modified' | 'deleted';
  binary?: boolean;
}

/** One run's changes. Whatever else the server sends stays on the record. */
export interface ChangeRecord {
  id: string;
  startedAt: number;
  files: ChangedFile[];
  /** The message that began the run. */
  userText: string;
  state: 'applied' | 'undone';
  undoable: boolean;
  /** Only part of the files is listed. */
  truncated: boolean;
}

/**
 * The two conflicts carry the data for a follow-up question, while the remaining refusals only
 * lead to a note.
 */
export type ChangeActionResult =
  | { ok: true; ids: string[]; files: string[] }
  | { ok: false; code: 'conflict'; message: string; later: string[]; files: string[] }
  | { ok: false; code: 'changed_since'; message: string; files: string[] }
  | { ok: false; code: 'busy' | 'not_found' | 'error'; message: string };

/** What the changes card does next. */
export type ChangeOutcome =
  | { kind: 'done' }
  | { kind: 'note'; note: 'failed' | 'busy' | 'gone' }
  | {
      kind: 'ask';
      ask: { kind: 'cascade'; count: number } | { kind: 'force'; cascade: boolean; redo: boolean };
    };

export interface DiffLine {
  kind: 'hunk' | 'add' | 'del' | 'meta' | 'ctx';
  text: string;
}

/**
 * Each entry yields a list of one record or none, so flatMap drops the unusable ones. Input that
 * isn't a list gives an empty result.
 */
export const cleanChanges = (changes: unknown): ChangeRecord[] => listOf(changes).flatMap(changeRecord);

function changeRecord(entry: unknown): ChangeRecord[] {
  const { id, startedAt, files, userText, state, undoable, truncated } = recordOf(entry);
  // Without an id, a numeric start time and a list of files a record can't be used. The other
  // fields have fallbacks.
  if (typeof id !== 'string' || typeof startedAt !== 'number' || !Array.isArray(files)) return [];
  // The raw entry is spread first so that the checked fields override it. Of the files, only
  // non-records are removed and their own fields stay unchecked. A record counts as undoable
  // unless the server says false.
  return [
    {
      ...recordOf(entry),
      id,
      startedAt,
      files: files.filter(isRecord) as unknown as ChangedFile[],
      userText: typeof userText === 'string' ? userText : '',
      state: state === 'undone' ? 'undone' : 'applied',
      undoable: undoable !== false,
      truncated: truncated === true,
    },
  ];
}

/** The records by the assistant turn that made the changes. */
export function changesByTurn(
  turns: Turn[],
  records: ChangeRecord[],
  promptOf: (turn: Turn) => Prompt,
): Map<string, ChangeRecord> {
  const byTurn = new Map<string, ChangeRecord>();
  if (records.length === 0) return byTurn;
  // Other turns become null instead of being left out, so that a position in this list is also a
  // position in `turns`.
  const prompts = turns.map((turn) => (turn.role === 'user' ? promptOf(turn) : null));
  for (const [position, record] of pairByPrompt(prompts, records)) {
    // Only a turn directly after the prompt can be its answer. If the next one is another prompt,
    // or there is none, the record is left out.
    const answer = turns[position + 1];
    if (answer?.role === 'assistant') byTurn.set(answer.id, record);
  }
  return byTurn;
}

/** The records by the position of the message that began the run. */
export const pairChanges = (rows: MessageRow[], records: ChangeRecord[]): Map<number, ChangeRecord> =>
  pairByPrompt(promptsOf(rows), records);

/**
 * The folder name must be a whole part of the path with a slash behind it, in upper or lower case:
 * `Node_Modules/x.js` matches, while `src/distance/a.ts` and a file called `build` don't.
 */
const MADE_FOLDER =
  /(?:^|\/)(?:tmp|temp|\.tmp|scratch|outputs?|\.cache|__pycache__|node_modules|\.next|dist|build|\.pytest_cache)\//i;

/** The files worth showing: no leftovers of tools, nothing without a changed line. */
export const realChanges = (files: ChangedFile[]): ChangedFile[] =>
  files.filter(
    ({ path, binary, added, removed, status }) =>
      !MADE_FOLDER.test(path) && !binary && (added > 0 || removed > 0 || status === 'deleted'),
  );

export function changeTotals({ files }: ChangeRecord): { files: number; added: number; removed: number } {
  // Counts come unchecked from the server. `|| 0` keeps a missing one from turning the whole sum
  // into NaN.
  const sum = (count: (file: ChangedFile) => number) =>
    files.reduce((total, file) => total + (count(file) || 0), 0);
  return { files: files.length, added: sum((file) => file.added), removed: sum((file) => file.removed) };
}

/**
 * The space after `---` and `+++` is part of the pattern, and it is applied only to lines in a
 * file's head.
 */
const DIFF_HEADER =
  /^(?:diff --git|index |--- |\+\+\+ |new file mode|deleted file mode|similarity index|rename from |rename to )/;

export function diffLines(diff: string): DiffLine[] {
  // Further on, "--- " is a deleted line that begins with "-- ".
  let isHead = true;
  // One newline at the end is removed first, since splitting would otherwise add an empty context
  // line.
  return diff
    .replace(/\n$/, '')
    .split('\n')
    .flatMap((text) => {
      // The head begins at the start or at `diff --git` and ends at the first `@@`. That line and
      // everything after it is kept until the next `diff --git`. Head lines that match no known
      // header are kept as well.
      isHead = text.startsWith('diff --git') || (isHead && !text.startsWith('@@'));
      return isHead && DIFF_HEADER.test(text) ? [] : { kind: diffKind(text), text };
    });
}

/**
 * Looks at the first characters only, so it relies on the file headers being gone: `+++ b` would
 * otherwise count as an added line. Lines with a backslash are notes such as "\ No newline".
 */
function diffKind(line: string): DiffLine['kind'] {
  if (line.startsWith('@@')) return 'hunk';
  if (line.startsWith('+')) return 'add';
  if (line.startsWith('-')) return 'del';
  return line.startsWith('\\') ? 'meta' : 'ctx';
}

const textsIn = (list: unknown): string[] => listOf(list).filter((entry) => typeof entry === 'string');

/** Reads the answer to an undo or redo, or the error that it failed with. */
export function changeActionResult(value: unknown, idsKey: 'undone' | 'redone'): ChangeActionResult {
  // Errors have to be caught first, because any other value is read as a success, even one without
  // ids or files.
  if (value instanceof Error) return changeRefusal(value, recordOf(value));
  const answer = recordOf(value);
  return { ok: true, ids: textsIn(answer[idsKey]), files: textsIn(answer.files) };
}

function changeRefusal({ message }: Error, { status, code, body }: JsonRecord): ChangeActionResult {
  const { later, files } = recordOf(recordOf(body).error);
  // A 404 means that the change is gone only if it came with an error code. Without one it is
  // treated as a general error.
  if (status === 404 && isText(code)) return { ok: false, code: 'not_found', message };
  if (status !== 409) return { ok: false, code: 'error', message };
  // Only a 409 gets this far, and its code tells the cases apart. Unknown codes become a general
  // error, so a new one on the server leads to the "failed" note.
  switch (code) {
    case 'conflict':
      return { ok: false, code, message, later: textsIn(later), files: textsIn(files) };
    case 'changed_since':
      return { ok: false, code, message, files: textsIn(files) };
    case 'busy':
      return { ok: false, code, message };
    default:
      return { ok: false, code: 'error', message };
  }
}

/**
 * The flags say how the attempt that gave this result was made.
 */
export function changeOutcome(
  result: ChangeActionResult,
  { cascade = false, redo = false }: { cascade?: boolean; redo?: boolean } = {},
): ChangeOutcome {
  if (result.ok) return { kind: 'done' };
  switch (result.code) {
    case 'conflict':
      // The question about later changes is asked once, and only for an undo. After a cascade or a
      // redo the conflict is final.
      if (cascade || redo) return { kind: 'note', note: 'failed' };
      return { kind: 'ask', ask: { kind: 'cascade', count: result.later.length } };
    case 'changed_since':
      // The flags go back with the question, so that a forced attempt can repeat the same action
      // instead of a plain undo.
      return { kind: 'ask', ask: { kind: 'force', cascade, redo } };
    case 'busy':
      return { kind: 'note', note: 'busy' };
    case 'not_found':
      return { kind: 'note', note: 'gone' };
    default:
      return { kind: 'note', note: 'failed' };
  }
}
