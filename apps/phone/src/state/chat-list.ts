// The chat list's changes one row at a time. Every other row stays the same object.

import { listTime, type SessionRow, withoutSession, withTitle } from '@ruvo/client/session-rows';
import { accountSignal } from './account-signal';
import { getState, setSessions, setState } from './account-store';
import { ostrel } from './ostrel';

/** The chats that this device deleted: what the server still says of them is no news. */
const deletedHere = new Set<string>();
export const wasDeletedHere = (id: string) => deletedHere.has(id);

/** The rows of the latest list by id: an event is about one of perhaps a thousand, and reads no other. */
let index = { rows: [] as SessionRow[], byId: new Map<string, SessionRow>() };

export function findSession(rows: SessionRow[], id: string): SessionRow | undefined {
  if (index.rows !== rows) index = { rows, byId: new Map(rows.map((row) => [row.id, row])) };
  return index.byId.get(id);
}

/** The row in its place by time, ahead of others of the same time. The rows are in order already. */
function placeSession(rows: SessionRow[], row: SessionRow): SessionRow[] {
  const placed = rows.slice();
  const before = findSession(rows, row.id);
  if (before) placed.splice(placed.indexOf(before), 1);
  const time = listTime(row);
  let from = 0;
  for (let to = placed.length; from < to; ) {
    const middle = (from + to) >> 1;
    const other = placed[middle];
    if (other && listTime(other) > time) from = middle + 1;
    else to = middle;
  }
  placed.splice(from, 0, row);
  index.rows = placed;
  index.byId.set(row.id, row);
  return placed;
}

export const upsertSession = (row: SessionRow) => setSessions(placeSession(getState().sessions, row), row);

/** Shows at once. When the server refuses, only this chat's title goes back: others may have moved on. */
export async function renameChat(id: string, title: string): Promise<void> {
  const account = accountSignal();
  const rowOf = () => (account.aborted ? undefined : findSession(getState().sessions, id));
  const before = rowOf();
  setState(({ sessions }) => ({ sessions: withTitle(sessions, id, title) }));
  try {
    const renamed = await ostrel.renameSession(id, title);
    const row = rowOf();
    if (row) upsertSession({ ...row, ...renamed });
  } catch (error) {
    const row = rowOf();
    if (row?.title === title && before) upsertSession({ ...row, title: before.title });
    throw error;
  }
}

/** Shows at once. When the server refuses, the chat comes back. */
export async function deleteChat(id: string): Promise<void> {
  const account = accountSignal();
  const row = findSession(getState().sessions, id);
  deletedHere.add(id);
  setState(({ sessions }) => ({ sessions: withoutSession(sessions, id) }));
  try {
    await ostrel.deleteSession(id);
  } catch (error) {
    deletedHere.delete(id);
    if (row && !account.aborted) upsertSession(row);
    throw error;
  }
}
