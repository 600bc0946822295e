// What somebody wrote and the server hasn't taken yet, as they wrote it. It outlives the app. What was refused waits here
// until a screen takes it back.

import { b64url } from '@ruvo/client/sign-in/base64url';
import { isPlainRecord, isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { heldMarks, hold } from '#/platform/marks';
import { randomBytes } from '#/platform/random';
import { trustDocuments } from '#/state/storage/trust-stores';
import { useSelected } from '#/state/useSelected';
import type { RowKind } from './reduce';

export interface UnsavedEdit {
  key: string;
  kind: RowKind;
  /** Of a new row, the one that it had here. */
  id: string;
  isNew: boolean;
  /** As the request has it: an input for a new row, else a patch. */
  typed: object;
  /** Nobody wrote anything, as when a todo is done: no screen takes it back. */
  isDeed?: boolean;
  /** Why it was refused, in a sentence for people; null while it is being sent. */
  why: string | null;
  /** Names the instance of the app that sends it, and the account for which it does. */
  sender: string;
}

const isEdit = (value: unknown): value is UnsavedEdit => {
  const { key, kind, id, typed, sender } = recordOf(value);
  return [key, kind, id, sender].every(isText) && isPlainRecord(typed);
};

const markOf = (sender: string) => `time.${sender}`;

function beginSending() {
  const sender = b64url(randomBytes(9));
  return { sender, end: hold(markOf(sender)) };
}
let sending = beginSending();

/** The account has ended. If its user didn't want that, what was being sent is settled once they are back. */
export function endSending() {
  sending.end();
  sending = beginSending();
}

type Edits = readonly UnsavedEdit[];

/** What is refused of one row becomes one edit. What was written later counts. */
function refuse(edits: Edits, { key }: UnsavedEdit, why: string): Edits {
  const refused = edits.find((edit) => edit.key === key);
  // It went with its account.
  if (!refused) return edits;
  const earlier = edits.find(({ id, why }) => id === refused.id && why !== null);
  const isNew = refused.isNew || earlier?.isNew === true;
  const typed = { ...earlier?.typed, ...refused.typed };
  return [...without(edits, refused, earlier), { ...refused, isNew, typed, why }];
}

const without = (edits: Edits, ...gone: (UnsavedEdit | undefined)[]): Edits =>
  edits.filter(({ key }) => !gone.some((one) => one?.key === key));

/** Its name is that of drafts: like them, it waits for its writer when their sign-in is lost. */
const unsaved = trustDocuments.document<Edits>('ostrel.drafts.time.v1', {
  parse: (stored) => listOf(stored).filter(isEdit),
});

const refusedIn = (edits: Edits) => edits.filter(({ why }) => why !== null);

export const refusedEdits = () => refusedIn(unsaved.view.getState());

/** What was refused, for the screens on which it was written. */
export const useRefusedEdits = (): Edits => useSelected(unsaved.view, refusedIn);

/** A screen has taken over what was written, or its writer wants it no more. */
export const forgetEdit = (edit: UnsavedEdit) => void unsaved.change((edits) => without(edits, edit));

/** The app was closed, or its user signed out, before the server had answered. */
const NOT_SAVED = "This wasn't saved yet.";

export const refuseEdit = (edit: UnsavedEdit, why = NOT_SAVED) =>
  void unsaved.change((edits) => refuse(edits, edit, why));

/** Keeps what is being sent. Once the server has it, it is to be forgotten. */
export function keepEdit(edit: Pick<UnsavedEdit, 'kind' | 'id' | 'isNew' | 'typed' | 'isDeed'>): UnsavedEdit {
  const kept = { ...edit, key: b64url(randomBytes(9)), why: null, sender: sending.sender };
  void unsaved.change((edits) => [...edits, kept]);
  return kept;
}

/** The server has given a row its id: what was written for it since then goes by that. */
export const renameEdits = (from: string, to: string) =>
  void unsaved.change((edits) => edits.map((edit) => (edit.id === from ? { ...edit, id: to } : edit)));

/** What was being sent when its instance of the app, or its account, ended. */
export async function cutOffEdits(): Promise<Edits> {
  await unsaved.ready();
  const held = await heldMarks();
  return unsaved.view.getState().filter(({ why, sender }) => why === null && !held.has(markOf(sender)));
}
