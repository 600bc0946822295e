// What the phone knows of the user's workspaces. What the user has changed lies over what the server says until the server
// has it, so that no late answer takes it back and a refusal takes back nothing else.

import type { Workspace, WorkspaceDetail, WorkspaceSuggestion } from '@ruvo/client/account/workspace-types';
import { applySessionWorkspace, applyWorkspaceDeleted } from '@ruvo/client/chats/session-activity';
import type { SessionWorkspace } from '@ruvo/client/chats/session-rows';
import { createStore } from 'zustand/vanilla';
import { getState, setState } from '#/state/account/account-store';
import { findSession } from '#/state/chats/chat-list';
import { keepSame } from '#/state/keep-same';
import { useSelected } from '#/state/useSelected';
import { sortWorkspaces } from './workspace-lists';

interface AutoAdded {
  sessionId: string;
  workspace: SessionWorkspace;
  /** The id of the workspace that it was in until then. */
  from: string | null;
  /** As `clock.elapsed()` has it. */
  at: number;
}

export interface WorkspacesState {
  /** Null until it is loaded. */
  list: Workspace[] | null;
  /** Why it couldn't be loaded when that was last tried, in a sentence for people. */
  failure: string | null;
  details: ReadonlyMap<string, WorkspaceDetail>;
  /** By chat: where the server would put it. */
  suggestions: ReadonlyMap<string, WorkspaceSuggestion>;
  /** The last chat that the server put into a workspace by itself. */
  autoAdded: AutoAdded | null;
}

/** Changes a workspace as lists have it, and as its own screen does. */
export type Change = <W extends Workspace | WorkspaceDetail>(workspace: W) => W;

const store = createStore<WorkspacesState>(() => ({
  list: null,
  failure: null,
  details: new Map(),
  suggestions: new Map(),
  autoAdded: null,
}));

/** As the server last told them. */
let told: Pick<WorkspacesState, 'list' | 'details'> = store.getInitialState();
let unsaved: readonly { id: string; change: Change }[] = [];

export const getWorkspaces = store.getState;
export const useWorkspaces = <T>(select: (state: WorkspacesState) => T): T => useSelected(store, select);
export const changeState = store.setState;

export function resetWorkspaces() {
  told = store.getInitialState();
  unsaved = [];
  store.setState(store.getInitialState(), true);
}

const asShown = <W extends Workspace>(workspace: W): W =>
  unsaved.reduce((shown, { id, change }) => (id === shown.id ? change(shown) : shown), workspace);

function show() {
  const before = getWorkspaces();
  const list = told.list && keepSame(before.list, sortWorkspaces(told.list.map(asShown)));
  const details = new Map(
    [...told.details].map(([id, detail]) => [id, keepSame(before.details.get(id), asShown(detail))]),
  );
  store.setState({ list, details });
  labelChats([...details.values(), ...(list ?? [])]);
}

/** The chats' labels follow their workspaces' names. */
function labelChats(workspaces: Workspace[]) {
  const byId = new Map(workspaces.map((workspace) => [workspace.id, workspace]));
  setState(({ sessions }) => {
    const labelled = sessions.map((row) => {
      const { name, emoji, color } = byId.get(row.workspace?.id ?? '') ?? {};
      const label = row.workspace;
      if (!label || !name || (label.name === name && label.emoji === emoji && label.color === color))
        return row;
      return { ...row, workspace: { ...label, name, emoji, color } };
    });
    return labelled.some((row, index) => row !== sessions[index]) ? { sessions: labelled } : {};
  });
}

/** The whole list, as it was asked for when `before` was told: what has changed since is newer. */
export function applyList(before: Workspace[] | null, answer: Workspace[]) {
  const now = told.list ?? [];
  const changed = now.filter((workspace) => !before?.includes(workspace));
  const gone = (before ?? []).filter(({ id }) => !now.some((workspace) => workspace.id === id));
  const newer = new Set([...changed, ...gone].map(({ id }) => id));
  told = { ...told, list: [...changed, ...answer.filter(({ id }) => !newer.has(id))] };
  show();
}

export const toldList = () => told.list;

/** For what is added before the list is loaded. */
export function startList() {
  told = { ...told, list: told.list ?? [] };
}

export function applySummary(summary: Workspace) {
  const detail = told.details.get(summary.id);
  told = {
    list: told.list && [summary, ...told.list.filter(({ id }) => id !== summary.id)],
    details: detail ? new Map(told.details).set(summary.id, { ...detail, ...summary }) : told.details,
  };
  show();
}

export function applyDetail(detail: WorkspaceDetail) {
  const { brief, briefVersion, todos, log, ...summary } = detail;
  told = { ...told, details: new Map(told.details).set(detail.id, detail) };
  applySummary(summary);
}

export function applyRemoved(id: string) {
  const details = new Map(told.details);
  details.delete(id);
  told = { list: told.list?.filter((workspace) => workspace.id !== id) ?? null, details };
  show();
  setState(({ sessions }) => ({ sessions: applyWorkspaceDeleted(sessions, id) }));
}

/**
 * Shows a change at once. Returns what ends that: with `keep`, the server has taken the change; without, the workspace is
 * again as the server has it.
 */
export function showUnsaved(id: string, change: Change): (keep?: boolean) => void {
  const entry = { id, change };
  unsaved = [...unsaved, entry];
  show();
  return (keep = false) => {
    // After a sign-out there is nothing to end.
    if (!unsaved.includes(entry)) return;
    unsaved = unsaved.filter((other) => other !== entry);
    const changed = <W extends Workspace>(workspace: W) =>
      workspace.id === id ? change(workspace) : workspace;
    if (keep) {
      told = {
        list: told.list?.map(changed) ?? null,
        details: new Map([...told.details].map(([key, detail]) => [key, changed(detail)])),
      };
    }
    show();
  };
}

export const labelOf = (sessionId: string): SessionWorkspace | null =>
  findSession(getState().sessions, sessionId)?.workspace ?? null;

/** Labels the chat, which then needs no suggestion any more. */
export function applyAssignment(sessionId: string, workspace: SessionWorkspace | null) {
  const label = keepSame(labelOf(sessionId), workspace);
  if (label !== labelOf(sessionId)) {
    setState(({ sessions }) => ({
      sessions: applySessionWorkspace(sessions, { sessionId, workspace: label }),
    }));
  }
  if (workspace) dropSuggestion(sessionId);
}

export function holdSuggestion(suggestion: WorkspaceSuggestion) {
  store.setState(({ suggestions }) => ({
    suggestions: new Map(suggestions).set(suggestion.sessionId, suggestion),
  }));
}

export function dropSuggestion(sessionId: string) {
  const suggestions = new Map(getWorkspaces().suggestions);
  if (suggestions.delete(sessionId)) store.setState({ suggestions });
}

export const clearAutoAdded = () => store.setState({ autoAdded: null });
