// The unsent text of each chat's composer.

import { cutText } from '@ruvo/protocol/values/cut-text';
import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { trustDocuments } from '#/state/storage/trust-stores';
import type { StoredFile } from './outbox-rules';

const DRAFT_MAX_CHARS = 20_000;
const DRAFT_MAX_AGE_MS = 14 * 24 * 60 * 60 * 1000;

interface Draft {
  text: string;
  /** When it last changed. */
  at: number;
  /** Uploaded already. */
  files?: StoredFile[];
  /** What was sent from here and is not stored as messages yet: the next start of the app finds it in `text`. */
  sent?: string[];
}

export type Drafts = Readonly<Record<string, Draft>>;

/** The draft of a chat that doesn't exist yet is "new". */
export const draftKey = (sessionId?: string | null): string => sessionId || 'new';

/** Without `given` files, the draft keeps those that it has. */
export function setDraft(
  drafts: Drafts,
  key: string,
  text: string,
  at: number,
  given?: StoredFile[],
): Drafts {
  const { [key]: current, ...others } = drafts;
  const files = keptFiles(given ?? current?.files);
  const sent = current?.sent;
  if (!text.trim() && files.length === 0 && !sent) return current ? others : drafts;

  const kept = cutText(text, DRAFT_MAX_CHARS);
  const idsOf = (list: StoredFile[] = []) => list.map(({ id }) => id).join('\n');
  // The time stays that of the last real change.
  if (current?.text === kept && idsOf(current.files) === idsOf(files)) return drafts;
  return { ...drafts, [key]: { text: kept, at, ...(files.length > 0 && { files }), ...(sent && { sent }) } };
}

/** Empties the draft and remembers that its text was sent. */
function markSent(drafts: Drafts, key: string): Drafts {
  const draft = drafts[key];
  if (!draft?.text) return drafts;
  return { ...drafts, [key]: { text: '', at: draft.at, sent: [...(draft.sent ?? []), draft.text] } };
}

/** The oldest text that was sent is stored as a message now. */
function forgetSent(drafts: Drafts, key: string): Drafts {
  const draft = drafts[key];
  if (!draft?.sent) return drafts;
  const { sent, ...rest } = draft;
  const others = sent.slice(1);
  if (others.length > 0) return { ...drafts, [key]: { ...rest, sent: others } };
  return setDraft({ ...drafts, [key]: rest }, key, rest.text, rest.at);
}

/** Adds a draft to that of a chat that doesn't exist yet. */
export function moveToNew(drafts: Drafts, key: string): Drafts {
  const { [key]: draft, ...others } = drafts;
  if (!draft) return drafts;
  const { text = '', files = [] } = others[draftKey()] ?? {};
  const both = [text, draft.text].filter(Boolean).join('\n');
  return setDraft(others, draftKey(), both, draft.at, [...files, ...(draft.files ?? [])]);
}

const freshDraft = (drafts: Drafts, key: string, now: number): Draft | undefined => {
  const draft = Object.hasOwn(drafts, key) ? drafts[key] : undefined;
  return draft && now - draft.at <= DRAFT_MAX_AGE_MS ? draft : undefined;
};

export const getDraft = (drafts: Drafts, key: string, now: number) =>
  freshDraft(drafts, key, now)?.text ?? '';
export const getDraftFiles = (drafts: Drafts, key: string, now: number) =>
  freshDraft(drafts, key, now)?.files ?? [];

export function parseDrafts(stored: unknown, now: number): Drafts {
  return Object.entries(recordOf(stored)).reduce<Drafts>((drafts, [key, draft]) => {
    const { text, at, files, sent } = recordOf(draft);
    if (typeof text !== 'string' || typeof at !== 'number' || now - at > DRAFT_MAX_AGE_MS) return drafts;
    const all = [...listOf(sent), text].filter(isText).join('\n');
    return setDraft(drafts, key, all, at, listOf(files) as StoredFile[]);
  }, {});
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
  parse: (stored) => parseDrafts(stored, clock.now()),
});

export async function readDraft(key: string): Promise<string> {
  await drafts.ready();
  return getDraft(drafts.view.getState(), key, clock.now());
}

export async function readDraftFiles(key: string): Promise<StoredFile[]> {
  await drafts.ready();
  return getDraftFiles(drafts.view.getState(), key, clock.now());
}

/** An empty text without files removes the draft. */
export function writeDraft(key: string, text: string, files?: StoredFile[]) {
  const now = clock.now();
  void drafts.change((all) => setDraft(all, key, text, now, files));
}

/** Empties the draft of a message. Its text leaves the storage only when the message is `stored` there. */
export async function sendDraft(key: string, stored: Promise<unknown>) {
  void drafts.change((all) => markSent(all, key));
  await stored;
  void drafts.change((all) => forgetSent(all, key));
}

/** The chat is no more: what was typed in it waits in the next new one. */
export const rescueDraft = (key: string) => void drafts.change((all) => moveToNew(all, key));
