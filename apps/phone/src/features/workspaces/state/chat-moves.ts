// Puts chats into workspaces. A chat's label changes at once; of several moves the last one counts.

import { applySessionWorkspace } from '@ruvo/client/chats/session-activity';
import type { SessionWorkspace } from '@ruvo/client/chats/session-rows';
import { createTurns } from '@ruvo/client/in-turn';
import { accountSignal } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { findSession } from '#/state/chats/chat-list';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';
import { keepSame } from '#/state/keep-same';
import { asSessionWorkspace, LISTED_MAX } from './workspace-lists';
import { workspaces } from './workspaces';

/** By chat that is being moved: its label as the server last told it, and how many moves it has seen. */
const moves = new Map<string, { told: SessionWorkspace | null; count: number }>();
/** So that the last one arrives last. */
const inTurn = createTurns();

export const labelOf = (sessionId: string): SessionWorkspace | null =>
  findSession(getState().sessions, sessionId)?.workspace ?? null;

/** As the server has it now; undefined when it doesn't list the chat. */
export async function lookUpLabel(sessionId: string): Promise<SessionWorkspace | null | undefined> {
  const chat = (await ostrel.controlSessions(LISTED_MAX)).find(({ id }) => id === sessionId);
  return chat && (chat.workspace ?? null);
}

function label(sessionId: string, workspace: SessionWorkspace | null) {
  const change = { sessionId, workspace: keepSame(labelOf(sessionId), workspace) };
  setState(({ sessions }) => ({ sessions: applySessionWorkspace(sessions, change) }));
}

/** Null takes the chat out of its workspace. */
export async function setSessionWorkspace(sessionId: string, workspaceId: string | null): Promise<void> {
  const account = accountSignal();
  const move = moves.get(sessionId) ?? { told: labelOf(sessionId), count: 0 };
  moves.set(sessionId, move);
  move.count += 1;
  const own = move.count;
  const target = workspaceId ? workspaces.find(workspaceId) : undefined;
  label(sessionId, target ? asSessionWorkspace(target) : null);

  const send = () => ostrel.setSessionWorkspace(sessionId, workspaceId);
  async function look() {
    const workspace = await lookUpLabel(sessionId);
    return workspace !== undefined && (workspace?.id ?? null) === workspaceId ? { workspace } : undefined;
  }
  try {
    move.told = (await inTurn(() => sure(send, look, { again: true, account }))).workspace ?? null;
  } finally {
    if (own === move.count && moves.get(sessionId) === move) {
      moves.delete(sessionId);
      label(sessionId, move.told);
    }
  }
}

/** The server has put the chat there: its own device may have moved it on meanwhile. */
export function hearAssignment(sessionId: string, workspace: SessionWorkspace | null) {
  const move = moves.get(sessionId);
  if (move) move.told = workspace;
  else label(sessionId, workspace);
}

export const forgetMoves = () => moves.clear();
