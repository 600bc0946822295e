// What runs changed in files, with undo and redo.

import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { App, Call } from './app';
import type { Chat } from './chat';
import { chatIn } from './chat-in';
import { ownState } from './own-state';
import { readBody } from './read-body';
import { notFound, Refusal } from './refusal';
import type { Run } from './run';

/**
 * What one run did to files. Undo and redo only switch the state; the diffs stay as they were
 * recorded.
 */
interface Change {
  id: string;
  startedAt: number;
  userText: string;
  state: 'applied' | 'undone';
  /** Unified diffs by path. */
  diffs: Map<string, string>;
}

/** By run, oldest first. */
const changesOf = ownState((_chat: Chat) => new Map<string, Change>());

/**
 * Gathers all the files of a run in one change. A second diff for the same path replaces the
 * first, and setting a run's entry again keeps its place in the map, so the order stays that of
 * each run's first change.
 */
export function recordChange({ id: runId, chat, startedAt, message }: Run, path: string, diff: string) {
  const changes = changesOf(chat);
  const change = changes.get(runId) ?? {
    id: randomUUID(),
    startedAt,
    userText: message.content,
    state: 'applied',
    diffs: new Map(),
  };
  change.diffs.set(path, diff);
  changes.set(runId, change);
}

export function fileChanges(app: App) {
  const path = '/u/ostrel-cloud/sessions/:id/changes';

  app.get(path, (c) => {
    const chat = chatIn(c);
    // While the chat has a run, the whole list is told as not undoable.
    const undoable = !chat.run;
    return c.json({
      changes: [...changesOf(chat).values()].map((change) => ({ ...listed(change), undoable })),
    });
  });

  app.get(`${path}/:changeId/diff`, (c) => {
    // Compared with undefined below, so that an empty diff still counts as found.
    const diff = changeIn(c).diffs.get(c.req.query('path') ?? '');
    if (diff === undefined) throw notFound('file');
    return c.json({ diff, binary: isBinary(diff) });
  });

  app.post(`${path}/:changeId/undo`, async (c) => {
    const change = changeIn(c);
    const { cascade } = await readBody(c, z.object({ cascade: z.boolean(), force: z.boolean() }).partial());
    // If changes A and C touch one file and B another, undoing A finds only C here.
    const later = laterThan(change, chatIn(c));
    // Without cascade nothing is changed yet: the refusal names the later changes and all their
    // files, so that the client can ask and send the request again with cascade.
    if (later.length > 0 && !cascade) {
      const members = { later: later.map(({ id }) => id), files: filesOf(later) };
      throw new Refusal(409, 'conflict', 'Later changes edited the same files.', { members });
    }
    // From here on the request succeeds, and the answer lists the later changes before the one
    // asked for.
    const undone = [...later, change];
    for (const one of undone) one.state = 'undone';
    return c.json({ undone: undone.map(({ id }) => id), files: filesOf(undone) });
  });

  app.post(`${path}/:changeId/redo`, (c) => {
    const change = changeIn(c);
    // Only this change comes back. Those that a cascade undid along with it each need a redo of
    // their own.
    change.state = 'applied';
    return c.json({ redone: [change.id], files: filesOf([change]) });
  });
}

/**
 * The set names a path once, even if several changes touched it.
 */
const filesOf = (changes: Change[]) => [...new Set(changes.flatMap(({ diffs }) => [...diffs.keys()]))];

/** The changes after this one that are in force and touch the same files. */
function laterThan(change: Change, chat: Chat): Change[] {
  // Relies on the map's insertion order for what is later, and on the change being the very object
  // from this chat's map, as changeIn returns it; for another object indexOf would give -1 and the
  // slice would begin at the oldest.
  const all = [...changesOf(chat).values()];
  return all
    .slice(all.indexOf(change) + 1)
    .filter(
      ({ state, diffs }) => state === 'applied' && [...diffs.keys()].some((path) => change.diffs.has(path)),
    );
}

/**
 * Replaces the map of diffs, which JSON would turn into an empty object, with a summary for each
 * file.
 */
const listed = ({ diffs, ...change }: Change) => ({
  ...change,
  files: [...diffs].map(([path, diff]) => ({
    path,
    added: linesWith('+', diff),
    removed: linesWith('-', diff),
    status: statusIn(diff),
    binary: isBinary(diff),
  })),
});

/**
 * The m flag lets the pattern match at the start of any line. Content lines of a unified diff
 * begin with a plus, a minus or a space, so only header lines can match.
 */
function statusIn(diff: string) {
  if (/^new file/m.test(diff)) return 'added';
  return /^deleted file/m.test(diff) ? 'deleted' : 'modified';
}

const isBinary = (diff: string) => /^Binary files/m.test(diff);

/** The headers of a unified diff begin with three such marks. */
const linesWith = (mark: string, diff: string) =>
  diff.split('\n').filter((line) => line.startsWith(mark) && !line.startsWith(mark.repeat(3))).length;

/**
 * Searches the chat of the call alone, and finds undone changes too, which redo needs.
 */
function changeIn(c: Call): Change {
  const change = [...changesOf(chatIn(c)).values()].find(({ id }) => id === c.req.param('changeId'));
  if (!change) throw notFound('change');
  return change;
}
