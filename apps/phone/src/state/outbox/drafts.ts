// What stands in each chat's composer and isn't sent: the text, and the files that are uploaded already.

import { tell } from '@ruvo/client/tell';
import { listOf, recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { useCallback } from 'react';
import { clock } from '#/platform/clock';
import { ownOf } from '#/state/storage/kept-by-key';
import { trustDocuments } from '#/state/storage/trust-stores';
import { useSelected } from '#/state/useSelected';
import { outbox } from './outbox';
import { asSent, chatOf, type Queue, type StoredFile } from './outbox-rules';

interface Draft {
  text: string;
  /** When it last changed. */
  at: number;
  /** Uploaded already. */
  files?: StoredFile[];
  /** What was sent from here and may not be stored as messages yet. */
  sent?: Sent[];
  /** The chat's message that is being edited, on all screens that show the chat. */
  editing?: string;
}

type Sent = Pick<Draft, 'text' | 'files'>;

export type Drafts = Readonly<Record<string, Draft>>;

/** The draft of a chat that doesn't exist yet is "new", or belongs to what the chat is to be about: others may read those. */
export function draftKey(sessionId?: string | null, about: object = {}): string {
  const facts = JSON.stringify(about);
  return sessionId || (facts === '{}' ? 'new' : `new-${encodeURIComponent(facts)}`);
}

const editsOf = (chat: string) => `${chat}/`;

/** What its writer makes of a sent message is a draft of its own, beside that of the chat. */
export const editKey = (chat: string, messageId: string): string => editsOf(chat) + messageId;

/** The draft as it is kept; undefined when nothing is in it. */
function keptDraft({ text, at, files, sent = [], editing }: Draft): Draft | undefined {
  const kept = keptFiles(files);
  if (!text && kept.length === 0 && sent.length === 0 && !editing) return undefined;
  return {
    text,
    at,
    ...(kept.length > 0 && { files: kept }),
    ...(sent.length > 0 && { sent }),
    ...(editing && { editing }),
  };
}

function withDraft(drafts: Drafts, key: string, draft: Draft): Drafts {
  const { [key]: current, ...others } = drafts;
  const kept = keptDraft(draft);
  if (kept) return { ...drafts, [key]: kept };
  return current ? others : drafts;
}

/** Without `given` files, the draft keeps those that it has. */
export function setDraft(
  drafts: Drafts,
  key: string,
  text: string,
  at: number,
  given?: StoredFile[],
): Drafts {
  const { files, text: before, ...others } = ownOf(drafts, key) ?? {};
  // The time stays that of the last real change.
  if (before === text && idsOf(files) === idsOf(given ?? files)) return drafts;
  return withLeftEdit(withDraft(drafts, key, { ...others, text, at, files: given ?? files }), key);
}

const isEmpty = (drafts: Drafts, key: string) =>
  getDraft(drafts, key) === '' && getDraftFiles(drafts, key).length === 0;

/** Without an id, none is edited any more. */
const withEditing = (drafts: Drafts, chat: string, editing?: string): Drafts =>
  withDraft(drafts, chat, { text: '', at: 0, ...ownOf(drafts, chat), editing });

/** An edit that came back is taken up again once nothing else is being written in its chat. */
function withLeftEdit(drafts: Drafts, chat: string): Drafts {
  if (getDraft(drafts, chat) !== '' || getEdited(drafts, chat)) return drafts;
  const left = Object.keys(drafts).find((key) => key.startsWith(editsOf(chat)) && !isEmpty(drafts, key));
  return left ? withEditing(drafts, chat, left.slice(editsOf(chat).length)) : drafts;
}

/** Empties the draft and remembers what was sent. */
function markSent(drafts: Drafts, key: string): Drafts {
  const { text = '', files, at = 0, sent = [], editing } = ownOf(drafts, key) ?? {};
  if (!text && !files) return drafts;
  const message = { text, ...(files && { files: files.map(asSent) }) };
  return withLeftEdit(withDraft(drafts, key, { text: '', at, sent: [...sent, message], editing }), key);
}

/** The oldest of what was sent is stored as a message now. */
function forgetSent(drafts: Drafts, key: string): Drafts {
  const draft = ownOf(drafts, key);
  return draft?.sent ? withDraft(drafts, key, { ...draft, sent: draft.sent.slice(1) }) : drafts;
}

/** The app ended in the middle of sending. What the outbox doesn't have is a draft again. */
export function settleSent(drafts: Drafts, queue: Queue): Drafts {
  const isWaiting = ({ text, files }: Sent) =>
    queue.some((message) => message.text === text.trim() && idsOf(message.files) === idsOf(files));
  let settled = drafts;
  for (const [key, { sent, ...draft }] of Object.entries(drafts)) {
    if (!sent) continue;
    const unsent = sent.filter((message) => !isWaiting(message));
    settled = withDraft(settled, key, { ...draft, ...joined([...unsent, draft], draft.at) });
  }
  const chatOfEdits = (key: string) => key.replace(/\/.*/, '');
  return Object.keys(settled).map(chatOfEdits).reduce(withLeftEdit, settled);
}

const joined = (written: Sent[], at: number): Draft => ({
  text: written
    .map(({ text }) => text)
    .filter((text) => text.trim())
    .join('\n'),
  // One that came back twice stands there once.
  files: [...new Map(written.flatMap(({ files = [] }) => files).map((file) => [file.id, file])).values()],
  at,
});

const idsOf = (files: StoredFile[] = []) => files.map(({ id }) => id).join('\n');

/** Adds the draft of one chat to that of another. What is being sent stays where it will be settled. */
export function moveDraft(drafts: Drafts, from: string, to: string): Drafts {
  const draft = ownOf(drafts, from);
  if (!draft || from === to) return drafts;
  const { at, sent } = draft;
  const { text, files } = joined([ownOf(drafts, to) ?? { text: '' }, draft], at);
  return setDraft(withDraft(drafts, from, { text: '', at, sent }), to, text, at, files);
}

export const getDraft = (drafts: Drafts, key: string) => ownOf(drafts, key)?.text ?? '';
export const getDraftFiles = (drafts: Drafts, key: string) => ownOf(drafts, key)?.files ?? [];
const getEdited = (drafts: Drafts, chat: string) => ownOf(drafts, chat)?.editing;

export const parseDrafts = (stored: unknown): Drafts =>
  Object.fromEntries(
    Object.entries(recordOf(stored)).flatMap(([key, draft]) => {
      const { text, at, files, sent, editing } = recordOf(draft);
      if (typeof text !== 'string' || typeof at !== 'number') return [];
      const kept = keptDraft({
        text,
        at,
        files: listOf(files) as StoredFile[],
        sent: listOf(sent).map(parseSent),
        editing: textOf(editing),
      });
      return kept ? [[key, kept]] : [];
    }),
  );

function parseSent(stored: unknown): Sent {
  const { text, files } = recordOf(stored);
  return { text: textOf(text), files: keptFiles(listOf(files) as StoredFile[]) };
}

/** Without `local`, the path on this phone: the file may be gone from there when the draft is read. */
const keptFiles = (files: StoredFile[] = []): StoredFile[] =>
  files.filter(isFile).map(({ local: _, ...file }) => file);

function isFile(value: unknown): boolean {
  const { id, name, mime, size, kind } = recordOf(value);
  return (
    Boolean(id) &&
    [id, name, mime, kind].every((text) => typeof text === 'string') &&
    typeof size === 'number'
  );
}

const drafts = trustDocuments.document<Drafts>('ostrel.drafts.v1', {
  parse: parseDrafts,
});

/** Call it once at the start, before any message can have left the outbox. */
export async function settleDrafts(): Promise<void> {
  const queue = await outbox.refresh();
  await drafts.change((all) => settleSent(all, queue));
  await endEmptyEdits();
}

/** Settles once the drafts are known. */
export const draftsReady = drafts.ready;

export async function readDraft(key: string): Promise<string> {
  await drafts.ready();
  return getDraft(drafts.view.getState(), key);
}

export async function readDraftFiles(key: string): Promise<StoredFile[]> {
  await drafts.ready();
  return getDraftFiles(drafts.view.getState(), key);
}

/** The same text for all who show it. */
export const useDraftText = (key: string): string =>
  useSelected(
    drafts.view,
    useCallback((all: Drafts) => getDraft(all, key), [key]),
  );

/** What is written at this moment, for whoever doesn't draw it. */
export const draftText = (key: string): string => getDraft(drafts.view.getState(), key);

/** Whether the text passes a check, which has to stay the same function. It draws nothing anew for a letter more. */
export const useDraftCheck = (key: string, check: (text: string) => boolean): boolean =>
  useSelected(
    drafts.view,
    useCallback((all: Drafts) => check(getDraft(all, key)), [key, check]),
  );

/** The message of the chat that is being edited. */
export const useEditedId = (chat: string): string | undefined =>
  useSelected(
    drafts.view,
    useCallback((all: Drafts) => getEdited(all, chat), [chat]),
  );

/** The files that stand beside it. */
export const useDraftFiles = (key: string): readonly StoredFile[] =>
  useSelected(
    drafts.view,
    useCallback((all: Drafts) => getDraftFiles(all, key), [key]),
  );

export const draftFiles = (key: string): readonly StoredFile[] => getDraftFiles(drafts.view.getState(), key);

export function changeDraftFiles(key: string, change: (files: StoredFile[]) => StoredFile[]) {
  const now = clock.now();
  void drafts.change((all) => setDraft(all, key, getDraft(all, key), now, change(getDraftFiles(all, key))));
}

/** An empty text without files removes the draft. */
export function writeDraft(key: string, text: string, files?: StoredFile[]) {
  const now = clock.now();
  void drafts.change((all) => setDraft(all, key, text, now, files));
}

/** Begins with the message as it is, unless an edit that came back waits to be taken up. */
export function beginEdit(chat: string, id: string, { text, files }: Sent) {
  const key = editKey(chat, id);
  const now = clock.now();
  void drafts.change((all) =>
    withEditing(isEmpty(all, key) ? setDraft(all, key, text, now, files) : all, chat, id),
  );
}

/** It was sent or given up. What is still being chosen for it comes into the chat's own draft. */
export function endEdit(chat: string, id: string) {
  giveDraft({ from: editKey(chat, id), to: chat });
  void drafts.change((all) =>
    getEdited(all, chat) === id ? withLeftEdit(withEditing(all, chat), chat) : all,
  );
}

/** An edit couldn't be sent. Whoever has written something else since then finishes that first. */
export function returnEdit(chat: string, id: string, message: Sent, sentAt: number) {
  const key = editKey(chat, id);
  const now = clock.now();
  void drafts.change((all) => {
    const { text, files } = joined([ownOf(all, key) ?? { text: '' }, message], now);
    const next = setDraft(all, key, text, now, files);
    const own = ownOf(all, chat);
    const isWriting = own?.editing || (own?.text && own.at > sentAt);
    return isWriting ? next : withEditing(next, chat, id);
  });
}

/** An edit whose text was emptied ends with the last screen that shows its chat. */
export async function endEmptyEdits() {
  const isOpen = await outbox.openChats();
  const all = drafts.view.getState();
  for (const [chat, { editing }] of Object.entries(all))
    if (editing && !isOpen(chat) && isEmpty(all, editKey(chat, editing))) endEdit(chat, editing);
}

/**
 * Empties the draft and sends it. Its text leaves the storage only when the message is stored there; and it is marked
 * before that, or an app that ends now would have both.
 */
export async function sendDraft(key: string, send: () => Promise<unknown>) {
  void drafts.change((all) => markSent(all, key));
  await send();
  void drafts.change((all) => forgetSent(all, key));
}

export interface Move {
  from: string;
  to: string;
}

const moveListeners = new Set<(move: Move) => void>();

/** Hears when the draft of one chat becomes that of another, until the function that it returns is called. */
export function onDraftMove(listener: (move: Move) => void): () => void {
  moveListeners.add(listener);
  return () => void moveListeners.delete(listener);
}

/** What is still on its way into the one arrives in the other, too. */
export function giveDraft(move: Move) {
  void drafts.change((all) => moveDraft(all, move.from, move.to));
  tell(moveListeners, move);
}

/** Somebody has written in the new chat: what else stands in its composer isn't for the next one. */
export const adoptDraft = (chat: string, from = draftKey()) => giveDraft({ from, to: chat });

/** The new chat has its id now. Or all that was written in it was taken back, and it is as new as the next one. */
outbox.view.subscribe((queue, before) => {
  for (const message of before) {
    const from = chatOf(message);
    if (message.sessionId || queue.some((other) => chatOf(other) === from)) continue;
    const { sessionId } = queue.find(({ id }) => id === message.id) ?? {};
    giveDraft({ from, to: sessionId ?? message.opening?.draft ?? draftKey() });
  }
});

/** The chat is no more: what was typed in it waits in the next new one. */
export function rescueDraft(chat: string) {
  const edits = Object.keys(drafts.view.getState()).filter((key) => key.startsWith(editsOf(chat)));
  for (const from of [chat, ...edits]) giveDraft({ from, to: draftKey() });
}
