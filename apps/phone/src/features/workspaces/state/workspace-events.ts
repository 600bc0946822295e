// What the server's account events tell of workspaces.

import type { Workspace, WorkspaceSuggestion } from '@ruvo/client/account/workspace-types';
import type { SessionWorkspace } from '@ruvo/client/chats/session-rows';
import { isRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { hearAssignment } from './chat-moves';
import { loadWorkspaces, outdateLoads, reloadWorkspace, removeWorkspace } from './workspace-loads';
import {
  applySummary,
  changeState,
  getWorkspaces,
  holdSuggestion,
  labelOf,
  startList,
} from './workspaces-store';

const EVENTS = new Map<string, (body: Record<string, unknown>) => void>([
  ['workspace.updated', onUpdated],
  ['workspace.deleted', ({ workspaceId }) => typeof workspaceId === 'string' && removeWorkspace(workspaceId)],
  ['session.workspace', onAssigned],
  ['workspace.suggestion', onSuggested],
]);

/** The kinds of events that `onWorkspaceFrame` understands. */
export const WS_KINDS: ReadonlySet<string> = new Set(EVENTS.keys());

/** What is malformed is ignored. */
export const onWorkspaceFrame = (kind: string, body: unknown) => EVENTS.get(kind)?.(recordOf(body));

const RELOAD_WAIT_MS = 400;
/** By workspace. News come in bursts, and one load serves them all. */
const reloads = new Map<string, () => void>();

function onUpdated({ workspace }: Record<string, unknown>) {
  const { id } = recordOf(workspace);
  if (typeof id !== 'string') return;
  startList();
  applySummary(workspace as Workspace);
  outdateLoads(id);
  if (!getWorkspaces().details.has(id)) return;
  reloads.get(id)?.();
  const account = accountSignal();
  const cancel = clock.after(RELOAD_WAIT_MS, () => {
    reloads.delete(id);
    if (!account.aborted) reloadWorkspace(id);
  });
  reloads.set(id, cancel);
}

function onAssigned({ sessionId, workspace }: Record<string, unknown>) {
  if (typeof sessionId !== 'string') return;
  const label = isRecord(workspace) ? (workspace as unknown as SessionWorkspace) : null;
  const from = labelOf(sessionId)?.id ?? null;
  hearAssignment(sessionId, label);
  if (label && label.id !== from && label.addedBy !== 'user') {
    changeState({ autoAdded: { sessionId, workspace: label, from, at: clock.elapsed() } });
  }
  void loadWorkspaces();
}

function onSuggested({ suggestion }: Record<string, unknown>) {
  if (typeof recordOf(suggestion).sessionId === 'string') holdSuggestion(suggestion as WorkspaceSuggestion);
}
