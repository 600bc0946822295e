// Puts chats into workspaces. A chat's label changes at once; of several moves the last one counts.

import type { SessionWorkspace } from '@ruvo/client/chats/session-rows';
import { forAccount } from '#/state/account/for-account';
import { ostrel } from '#/state/connection/ostrel';
import { asSessionWorkspace } from './workspace-lists';
import { loadWorkspaces } from './workspace-loads';
import { applyAssignment, getWorkspaces, labelOf } from './workspaces-store';

/** By chat that is being moved: its label as the server last told it. */
const moves = new Map<string, { label: SessionWorkspace | null; latest: number }>();

/** Null takes the chat out of its workspace. */
export async function setSessionWorkspace(
  sessionId: string,
  workspaceId: string | null,
): Promise<SessionWorkspace | null> {
  const move = moves.get(sessionId) ?? { label: labelOf(sessionId), latest: 0 };
  moves.set(sessionId, move);
  move.latest += 1;
  const number = move.latest;
  const target = getWorkspaces().list?.find(({ id }) => id === workspaceId);
  applyAssignment(sessionId, target ? asSessionWorkspace(target) : null);
  try {
    const { workspace = null } = await forAccount(() => ostrel.setSessionWorkspace(sessionId, workspaceId));
    move.label = workspace;
    void loadWorkspaces();
    return workspace;
  } finally {
    if (number === move.latest && moves.get(sessionId) === move) {
      moves.delete(sessionId);
      applyAssignment(sessionId, move.label);
    }
  }
}

/** The server has put the chat there: its own device may have moved it on meanwhile. */
export function hearAssignment(sessionId: string, label: SessionWorkspace | null) {
  const move = moves.get(sessionId);
  if (move) move.label = label;
  else applyAssignment(sessionId, label);
}

export const forgetMoves = () => moves.clear();
