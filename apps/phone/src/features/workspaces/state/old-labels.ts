// The account's list names the workspaces of its newest chats alone. Those of older ones are learned from their workspaces.

import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { accountSignal } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { LISTED_MAX } from './workspace-lists';
import { workspaces } from './workspaces';

/** Nobody has told yet whether the chat is in a workspace. `place`: where it stands in the list. */
export const isLabelUnknown = ({ workspace }: Pick<SessionRow, 'workspace'>, place: number) =>
  workspace === undefined && place >= LISTED_MAX;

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
  const ids = [...workspaces.get().rows.keys()];
  const lists = await Promise.all(ids.map((id) => ostrel.controlSessions(LISTED_MAX, undefined, id)));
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
