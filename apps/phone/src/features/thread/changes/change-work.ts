// Undoes what a run has done to files, and does it again. What is under way and what went wrong belongs to the change and not
// to its card: that may be scrolled away, or stand on two screens.

import { type ChangeRecord, changeActionResult, changeOutcome } from '@ruvo/client/transcript/file-changes';
import { createStore } from 'zustand/vanilla';
import { confirm } from '#/design/overlays/dialog';
import { announce } from '#/design/text/announce';
import { verbatim } from '#/design/text/verbatim';
import { trn } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { useSelected } from '#/state/useSelected';

/** What the server has undone, or done again. */
export interface TurnedChanges {
  ids: string[];
  state: ChangeRecord['state'];
}

/** What a card needs to know of the chat around it. */
export interface ChangedChat {
  sessionId: string | null;
  /** The assistant is at work. */
  busy: boolean;
  /** Reads the records again. */
  refresh: (turned?: TurnedChanges) => Promise<void>;
}

type Note = Extract<ReturnType<typeof changeOutcome>, { kind: 'note' }>['note'];

interface Work {
  busy: boolean;
  /** Why the last attempt came to nothing, and the state in which that left the change. */
  note?: { text: string; state: ChangeRecord['state']; isOverWith?: 'run' };
}

const NOTES: Record<Note, string> = {
  busy: 'Wait for Ruvo to finish',
  gone: 'This change is too old to undo.',
  failed: "Couldn't do that. Try again.",
};

const IDLE: Work = { busy: false };

const works = createStore<ReadonlyMap<string, Work>>(() => new Map());

export const forgetChangeWork = () => works.setState(new Map(), true);

export const changeKey = ({ sessionId }: ChangedChat, { id }: ChangeRecord) =>
  JSON.stringify([sessionId, id]);

export function useChangeWork(record: ChangeRecord, chat: ChangedChat): { busy: boolean; note?: string } {
  const key = changeKey(chat, record);
  const { busy, note } = useSelected(works, (all) => all.get(key) ?? IDLE);
  const isOver =
    // An answer may have been lost, though all was done.
    note?.state !== record.state || (note.isOverWith === 'run' && isFree(record, chat));
  return { busy, note: isOver ? undefined : note.text };
}

const isFree = ({ undoable }: ChangeRecord, { busy }: ChangedChat) => undoable && !busy;

interface Attempt {
  /** Later changes of the same files go, too. */
  cascade?: boolean;
  /** Newer edits of the files are lost. */
  force?: boolean;
}

/** Undoes the change, or does it again if it is undone. */
export async function turnChange(record: ChangeRecord, chat: ChangedChat, attempt: Attempt = {}) {
  const { sessionId } = chat;
  const key = changeKey(chat, record);
  if (!sessionId || works.getState().get(key)?.busy) return;
  const account = accountSignal();
  const set = (work: Work) => works.setState(new Map(works.getState()).set(key, work), true);
  const { state } = record;
  const redo = state === 'undone';
  if (!isFree(record, chat)) {
    set({ busy: false, note: { text: NOTES.busy, state, isOverWith: 'run' } });
    // The run may have ended since the server was asked.
    if (!chat.busy) void chat.refresh();
    return;
  }

  set({ busy: true });
  const { cascade = false, force = false } = attempt;
  const ask = () =>
    redo
      ? ostrel.redoChange(sessionId, record.id, force ? { force } : {})
      : ostrel.undoChange(sessionId, record.id, {
          ...((cascade || force) && { cascade }),
          ...(force && { force }),
        });
  const result = await ask().catch((error) => changeActionResult(error, redo ? 'redone' : 'undone'));
  if (account.aborted) return;
  const outcome = changeOutcome(result, { cascade, redo });
  const turned: TurnedChanges | undefined = result.ok
    ? { ids: [record.id, ...result.ids], state: redo ? 'applied' : 'undone' }
    : undefined;
  // A failure may be no more than an answer that was lost.
  const isNews = outcome.kind === 'done' || (outcome.kind === 'note' && outcome.note !== 'busy');
  if (isNews) await chat.refresh(turned).catch(() => {});
  if (account.aborted) return;
  set({ busy: false, note: outcome.kind === 'note' ? { text: NOTES[outcome.note], state } : undefined });
  if (outcome.kind === 'done' && !redo) announce('Undone');
  if (outcome.kind !== 'ask') return;

  const next = outcome.ask;
  const isSure = await (next.kind === 'cascade' ? confirmCascade(next.count) : confirmForce(redo));
  if (isSure && !account.aborted)
    await turnChange(record, chat, next.kind === 'cascade' ? { cascade: true } : { cascade, force: true });
}

const confirmCascade = (count: number) =>
  confirm({
    title: verbatim(trn(count, 'one:Undo this and {n} later change?|other:Undo this and {n} later changes?')),
    message: 'Later changes edited the same files, so they are undone too.',
    action: 'Undo all',
    destructive: true,
  });

const confirmForce = (redo: boolean) =>
  confirm({
    title: redo ? 'These files changed since. Redo anyway?' : 'These files changed since. Undo anyway?',
    message: 'Newer edits to these files will be overwritten.',
    action: redo ? 'Redo anyway' : 'Undo anyway',
    destructive: true,
  });
