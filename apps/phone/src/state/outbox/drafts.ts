// The unsent text of each chat's composer.

import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { useCallback } from 'react';
import { clock } from '#/platform/clock';
import { trustDocuments } from '#/state/storage/trust-stores';
import { useSelected } from '#/state/useSelected';
import { outbox } from './outbox';
import type { Queue, StoredFile } from './outbox-rules';

const DRAFT_MAX_AGE_MS = 14 * 24 * 60 * 60 * 1000;

interface Draft {
  text: string;
  /** When it last changed. */
  at: number;
  /** Uploaded already. */
  files?: StoredFile[];
  /** What was sent from here and may not be stored as messages yet. */
  sent?: string[];
}

export type Drafts = Readonly<Record<string, Draft>>;

/** The draft of a chat that doesn't exist yet is "new". */
export const draftKey = (sessionId?: string | null): string => sessionId || 'new';

/** The draft as it is kept; undefined when nothing is in it. */
function keptDraft({ text, at, files, sent = [] }: Draft): Draft | undefined {
  const kept = keptFiles(files);
  if (!text.trim() && kept.length === 0 && sent.length === 0) return undefined;
  return { text, at, ...(kept.length > 0 && { files: kept }), ...(sent.length > 0 && { sent }) };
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
  const { files, sent, text: before } = drafts[key] ?? {};
  const idsOf = (list: StoredFile[] = []) => list.map(({ id }) => id).join('\n');
  // The time stays that of the last real change.
  if (before === text && idsOf(files) === idsOf(given ?? files)) return drafts;
  return withDraft(drafts, key, { text, at, files: given ?? files, sent });
}

/** Empties the draft and remembers that its text was sent. */
function markSent(drafts: Drafts, key: string): Drafts {
  const { text, at = 0, sent = [] } = drafts[key] ?? {};
  return text ? withDraft(drafts, key, { text: '', at, sent: [...sent, text] }) : drafts;
}

/** The oldest text that was sent is stored as a message now. */
function forgetSent(drafts: Drafts, key: string): Drafts {
  const draft = drafts[key];
  return draft?.sent ? withDraft(drafts, key, { ...draft, sent: draft.sent.slice(1) }) : drafts;
}

/** The app ended in the middle of sending. What the outbox doesn't have is a draft again. */
export function settleSent(drafts: Drafts, queue: Queue): Drafts {
  const isWaiting = (text: string) => queue.some((message) => message.text === text.trim());
  let settled = drafts;
  for (const [key, { sent, ...draft }] of Object.entries(drafts)) {
    if (!sent) continue;
    const text = [...sent.filter((said) => !isWaiting(said)), draft.text].filter(Boolean).join('\n');
    settled = withDraft(settled, key, { ...draft, text });
  }
  return settled;
}

/** Adds the draft of one chat to that of another. */
export function moveDraft(drafts: Drafts, from: string, to: string): Drafts {
  const { [from]: draft, ...others } = drafts;
  if (!draft || from === to) return drafts;
  const { text = '', files = [] } = others[to] ?? {};
  const both = [text, draft.text].filter(Boolean).join('\n');
  return setDraft(others, to, both, draft.at, [...files, ...(draft.files ?? [])]);
}

const freshDraft = (drafts: Drafts, key: string, now: number): Draft | undefined => {
  const draft = Object.hasOwn(drafts, key) ? drafts[key] : undefined;
  return draft && now - draft.at <= DRAFT_MAX_AGE_MS ? draft : undefined;
};

export const getDraft = (drafts: Drafts, key: string, now: number) =>
  freshDraft(drafts, key, now)?.text ?? '';
export const getDraftFiles = (drafts: Drafts, key: string, now: number) =>
  freshDraft(drafts, key, now)?.files ?? [];

export const parseDrafts = (stored: unknown, now: number): Drafts =>
  Object.fromEntries(
    Object.entries(recordOf(stored)).flatMap(([key, draft]) => {
      const { text, at, files, sent } = recordOf(draft);
      if (typeof text !== 'string' || typeof at !== 'number' || now - at > DRAFT_MAX_AGE_MS) return [];
      const kept = keptDraft({
        text,
        at,
        files: listOf(files) as StoredFile[],
        sent: listOf(sent).filter(isText),
      });
      return kept ? [[key, kept]] : [];
    }),
  );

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
  parse: (stored) => parseDrafts(stored, clock.now()),
});

/** Call it once at the start, before any message can have left the outbox. */
export async function settleDrafts(): Promise<void> {
  await outbox.refresh();
  const queue = outbox.all();
  await drafts.change((all) => settleSent(all, queue));
}

/** Settles once the drafts are known. */
export const draftsReady = drafts.ready;

export async function readDraft(key: string): Promise<string> {
  await drafts.ready();
  return getDraft(drafts.view.getState(), key, clock.now());
}

export async function readDraftFiles(key: string): Promise<StoredFile[]> {
  await drafts.ready();
  return getDraftFiles(drafts.view.getState(), key, clock.now());
}

/** The same text for all who show it. */
export const useDraftText = (key: string): string =>
  useSelected(
    drafts.view,
    useCallback((all: Drafts) => getDraft(all, key, clock.now()), [key]),
  );

/** An empty text without files removes the draft. */
export function writeDraft(key: string, text: string, files?: StoredFile[]) {
  const now = clock.now();
  void drafts.change((all) => setDraft(all, key, text, now, files));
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

/** A new chat exists now, with what was typed in it. */
export const adoptDraft = (key: string) => void drafts.change((all) => moveDraft(all, draftKey(), key));

/** The chat is no more: what was typed in it waits in the next new one. */
export const rescueDraft = (key: string) => void drafts.change((all) => moveDraft(all, key, draftKey()));
