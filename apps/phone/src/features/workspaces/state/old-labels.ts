// The account's list names the workspaces of its newest chats alone. Those of older ones are learned from their workspaces.

import { accountSignal } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { isLabelUnknown, LISTED_MAX } from './workspace-lists';

let learning: Promise<void> | undefined;

/** Settles once it is known, or can't be. */
export function learnOldLabels(): Promise<void> {
  if (!getState().sessions.some(isLabelUnknown)) return Promise.resolve();
  learning ??= learn()
    .catch(() => {})
    .finally(() => {
      learning = undefined;
    });
  return learning;
}

async function learn() {
  const account = accountSignal();
  const known = await Promise.all([ostrel.workspaces(), ostrel.workspaces({ archived: true })]);
  const ids = new Set(known.flat().map(({ id }) => id));
  const lists = await Promise.all([...ids].map((id) => ostrel.controlSessions(LISTED_MAX, undefined, id)));
  if (account.aborted) return;
  const labels = new Map(lists.flat().map(({ id, workspace }) => [id, workspace]));
  const isWhole = lists.every(({ length }) => length < LISTED_MAX);
  setState(({ sessions }) => ({
    sessions: sessions.map((row, place) =>
      isLabelUnknown(row, place) && (isWhole || labels.has(row.id))
        ? { ...row, workspace: labels.get(row.id) ?? null }
        : row,
    ),
  }));
}
