// Changes single rows of the chat list. Every other row stays the same object.

import { isNotFound } from '@ruvo/client/calls/errors';
import { applySessionDeleted, listTime, type SessionRow, withTitle } from '@ruvo/client/chats/session-rows';
import { accountSignal } from '#/state/account/account-signal';
import { getState, setSessions, setState } from '#/state/account/account-store';
import { friendly } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { ifGone, sure } from '#/state/connection/sure';
import { rescueDraft } from '#/state/outbox/drafts';
import { outbox } from '#/state/outbox/outbox';
import { CHAT_CACHE_PREFIX, cacheStore } from '#/state/storage/local-stores';

const DELETED = 'This chat was deleted on another device.';

/** The chats that this device deleted. */
const deletedHere = new Set<string>();

/** Late news of a deleted chat is ignored, and one that is still open must not keep its turns. */
export const isDeleted = (id: string) => deletedHere.has(id) || getState().deletedElsewhere.has(id);

/** The latest list's rows by id, so that an event about one of a thousand chats finds it at once. */
let index = { rows: [] as SessionRow[], byId: new Map<string, SessionRow>() };

export function findSession(rows: SessionRow[], id: string): SessionRow | undefined {
  if (index.rows !== rows) index = { rows, byId: new Map(rows.map((row) => [row.id, row])) };
  return index.byId.get(id);
}

/** The list with the row in its place by time. */
function placeSession(rows: SessionRow[], row: SessionRow): SessionRow[] {
  const placed = rows.slice();
  const before = findSession(rows, row.id);
  if (before) placed.splice(placed.indexOf(before), 1);
  placed.splice(positionOf(listTime(row), placed), 0, row);
  // All other rows are the same, so the index only needs this one.
  index.rows = placed;
  index.byId.set(row.id, row);
  return placed;
}

/** Where a chat of this time belongs, ahead of others of the same time. Searches by halves: the rows are in order. */
function positionOf(time: number, rows: SessionRow[]): number {
  let from = 0;
  let to = rows.length;
  while (from < to) {
    const middle = Math.floor((from + to) / 2);
    if (listTime(rows[middle]!) > time) from = middle + 1;
    else to = middle;
  }
  return from;
}

/** A deleted chat never comes back. */
export function upsertSession(row: SessionRow) {
  if (!isDeleted(row.id)) setSessions(placeSession(getState().sessions, row), row);
}

/** Shows the new title at once. When the server refuses, only this chat gets its old title back. */
export async function renameChat(id: string, title: string): Promise<void> {
  const account = accountSignal();
  const rowOf = () => (account.aborted ? undefined : findSession(getState().sessions, id));
  const before = rowOf();
  setState(({ sessions }) => ({ sessions: withTitle(sessions, id, title) }));
  try {
    const look = async () => {
      const now = await ostrel.listedSession(id);
      return now?.title === title ? now : undefined;
    };
    const renamed = await sure(() => ostrel.renameSession(id, title), look, { again: true });
    const row = rowOf();
    if (row) upsertSession({ ...row, ...renamed });
  } catch (error) {
    const row = rowOf();
    if (row?.title === title && before) upsertSession({ ...row, title: before.title });
    throw error;
  }
}

/** The chat disappears at once, and comes back when the server refuses. */
export async function deleteChat(id: string): Promise<void> {
  const account = accountSignal();
  const row = findSession(getState().sessions, id);
  deletedHere.add(id);
  setState(({ sessions }) => ({ sessions: applySessionDeleted(sessions, id) }));
  try {
    const look = () => ifGone(() => ostrel.messagesPage(id, { limit: 1 }));
    await sure<unknown>(() => ostrel.deleteSession(id), look, { again: true });
  } catch (error) {
    deletedHere.delete(id);
    if (row && !account.aborted) upsertSession(row);
    throw error;
  }
  void forgetTurns(id);
  void outbox.removeChat(id);
}

/**
 * The server has no such chat any more. What was written here for one that another device deleted stays. `why` is all that is
 * known of one that this account may never have had.
 */
export function chatDeleted(id: string, why?: string) {
  const isNews = !deletedHere.has(id);
  setState(({ sessions, deletedElsewhere }) => ({
    sessions: applySessionDeleted(sessions, id),
    ...(isNews && { deletedElsewhere: new Map(deletedElsewhere).set(id, why ?? DELETED) }),
  }));
  void forgetTurns(id);
  if (!isNews) return;
  void outbox.unbindChat(id, why);
  rescueDraft(id);
}

/** Finds out whether another device has deleted the chat. `isOurs`: the account had it. */
export async function checkChat(id: string, isOurs = !!findSession(getState().sessions, id)) {
  const account = accountSignal();
  const failure = await ostrel.messagesPage(id, { limit: 1 }).catch((error: unknown) => error);
  if (isNotFound(failure) && !account.aborted) chatDeleted(id, isOurs ? undefined : friendly(failure));
}

const forgetTurns = (id: string) => cacheStore.remove(CHAT_CACHE_PREFIX + id);

/** Chats that left the list were deleted without the phone hearing of it, or nobody has used them for long. */
export async function checkUnlisted(before: SessionRow[], after: SessionRow[]) {
  const account = accountSignal();
  const listed = new Set(after.map(({ id }) => id));
  for (const { id } of before) {
    if (account.aborted) return;
    if (!listed.has(id)) await checkChat(id, true);
  }
}
