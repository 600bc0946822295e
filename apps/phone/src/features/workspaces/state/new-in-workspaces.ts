// What comes into being for workspaces. An answer that got lost must not make anything twice.

import type { WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import { CLOUD_ORIGIN } from '@ruvo/client/constants';
import { clock } from '#/platform/clock';
import { forAccount } from '#/state/account/for-account';
import { upsertSession } from '#/state/chats/chat-list';
import { isNetworkError } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { isNotFound } from '#/state/outbox/outbox-delivery';
import { setSessionWorkspace } from './chat-moves';
import { asSessionWorkspace } from './workspace-lists';
import { loadWorkspace, loadWorkspaces } from './workspace-loads';
import { applyAssignment, applyDetail, getWorkspaces, startList } from './workspaces-store';

interface NewWorkspace {
  name: string;
  emoji?: string;
  sessionIds?: string[];
}

/** The last one that was asked for without an answer, and the workspaces that there were before it. */
let unanswered: { name: string; before: string[] } | null = null;

export async function createWorkspace(fields: NewWorkspace): Promise<WorkspaceDetail> {
  const { name, sessionIds = [] } = fields;
  const made = unanswered?.name === name && (await findMade(unanswered.before, name));
  if (made) {
    for (const id of sessionIds) await setSessionWorkspace(id, made.id);
    unanswered = null;
    return made;
  }
  const before = getWorkspaces().list?.map(({ id }) => id);
  try {
    const detail = await forAccount(() => ostrel.createWorkspace(fields));
    startList();
    applyDetail(detail);
    for (const id of sessionIds) applyAssignment(id, asSessionWorkspace(detail));
    unanswered = null;
    return detail;
  } catch (error) {
    if (isNetworkError(error) && before && unanswered?.name !== name) unanswered = { name, before };
    throw error;
  }
}

async function findMade(before: string[], name: string): Promise<WorkspaceDetail | undefined> {
  await forAccount(() => loadWorkspaces());
  const made = getWorkspaces().list?.find(
    (workspace) => workspace.name === name && !before.includes(workspace.id),
  );
  return made && forAccount(() => loadWorkspace(made.id));
}

/** With the chat in it. */
export const createWorkspaceFor = (sessionId: string, name: string, emoji?: string) =>
  createWorkspace({ name, ...(emoji && { emoji }), sessionIds: [sessionId] });

/** By workspace: a chat that was made for it and couldn't be put there yet. */
const unplaced = new Map<string, string>();

/** Gives the new chat's id. */
export async function newChatInWorkspace(id: string): Promise<string> {
  const sessionId = unplaced.get(id) ?? (await newChat());
  unplaced.set(id, sessionId);
  try {
    await setSessionWorkspace(sessionId, id);
    unplaced.delete(id);
    return sessionId;
  } catch (error) {
    if (isNotFound(error)) unplaced.delete(id);
    throw error;
  }
}

async function newChat(): Promise<string> {
  const row = await forAccount(() => ostrel.createSession());
  void ostrel.setSessionOrigin(row.id, CLOUD_ORIGIN).catch(() => {});
  upsertSession({ ...row, last_active: clock.now() / 1000 });
  return row.id;
}

export function forgetBegun() {
  unanswered = null;
  unplaced.clear();
}
