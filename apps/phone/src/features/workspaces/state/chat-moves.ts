// Puts chats into workspaces. A chat's label changes at once; of several moves the last one counts.

import type { SessionWorkspace } from '@ruvo/client/chats/session-rows';
import { isNetworkError } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { inLine } from './in-line';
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
  const [number, before] = [move.latest, move.label];
  const target = getWorkspaces().list?.find(({ id }) => id === workspaceId);
  applyAssignment(sessionId, target ? asSessionWorkspace(target) : null);
  try {
    const { workspace = null } = await inLine(sessionId, () =>
      ostrel.setSessionWorkspace(sessionId, workspaceId),
    );
    move.label = workspace;
    void loadWorkspaces();
    return workspace;
  } catch (error) {
    // When the server has told of the move meanwhile, only its answer got lost.
    const isTold = move.label !== before && (move.label?.id ?? null) === workspaceId;
    if (isNetworkError(error) && isTold) return move.label;
    throw error;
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
