// Where the server would put chats, and where it has put one by itself.

import type { Workspace, WorkspaceSuggestion } from '@ruvo/client/account/workspace-types';
import type { SessionWorkspace } from '@ruvo/client/chats/session-rows';
import { createStore } from 'zustand/vanilla';
import { makeSure } from '#/features/shared/make-sure';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { refreshSessions } from '#/state/lifecycle/account-loads';
import { useSelected } from '#/state/useSelected';
import { hearAssignment, lookUpLabel } from './chat-moves';
import { asSessionWorkspace } from './workspace-lists';
import { workspaces } from './workspaces';

interface AutoAdded {
  sessionId: string;
  workspace: SessionWorkspace;
  /** The id of the workspace that it was in until then. */
  from: string | null;
  /** As `clock.elapsed()` has it. */
  at: number;
}

interface Suggestions {
  /** By chat. */
  suggestions: ReadonlyMap<string, WorkspaceSuggestion>;
  /** The last chat that the server put into a workspace by itself. */
  autoAdded: AutoAdded | null;
}

const store = createStore<Suggestions>(() => ({ suggestions: new Map(), autoAdded: null }));

export const getSuggestions = store.getState;
export const useSuggestions = <T>(select: (state: Suggestions) => T): T => useSelected(store, select);
export const noteAutoAdded = (autoAdded: AutoAdded | null) => store.setState({ autoAdded });
export const resetSuggestions = () => store.setState(store.getInitialState(), true);

export const holdSuggestion = (suggestion: WorkspaceSuggestion) =>
  store.setState(({ suggestions }) => ({
    suggestions: new Map(suggestions).set(suggestion.sessionId, suggestion),
  }));

export function dropSuggestion(sessionId: string) {
  const suggestions = new Map(getSuggestions().suggestions);
  if (suggestions.delete(sessionId)) store.setState({ suggestions });
}

export async function loadSuggestion(sessionId: string): Promise<void> {
  const account = accountSignal();
  const held = () => getSuggestions().suggestions.get(sessionId);
  const before = held();
  const suggestions = await ostrel.workspaceSuggestions(sessionId).catch(() => null);
  // What has been answered meanwhile isn't asked again.
  if (!suggestions || account.aborted || held() !== before) return;
  const suggestion = suggestions.find((one) => one?.sessionId === sessionId);
  if (suggestion) holdSuggestion(suggestion);
  else dropSuggestion(sessionId);
}

/** Puts the chat where the server would. */
export async function acceptSuggestion(sessionId: string): Promise<Workspace> {
  const look = async () => {
    const label = await lookUpLabel(sessionId);
    return label ? ostrel.workspace(label.id) : undefined;
  };
  const workspace = await makeSure(() => ostrel.acceptWorkspaceSuggestion(sessionId), look);
  workspaces.hear(workspace);
  hearAssignment(sessionId, asSessionWorkspace(workspace));
  dropSuggestion(sessionId);
  // Others may have come along.
  void refreshSessions();
  return workspace;
}

export function dismissSuggestion(sessionId: string) {
  dropSuggestion(sessionId);
  void ostrel.dismissWorkspaceSuggestion(sessionId).catch(() => {});
}
