// The workspaces of an account, and which of its chats are in them.

import { randomUUID } from 'node:crypto';
import type * as client from '@ruvo/client/account/workspace-types';
import type { SessionWorkspace } from '@ruvo/client/chats/session-rows';
import { type Chat, chatsOf } from '../chat';
import { ownState } from '../own-state';
import { newId, timeOf } from '../time/time-records';
import type { Account } from '../world';

export const workspacesOf = ownState((_account: Account) => new Map<string, Workspace>());

/**
 * A chat has one place, so putting it into another workspace takes it out of the former. Until it
 * is first placed, its workspace is null.
 */
const placeOf = ownState((_chat: Chat) => ({ workspace: null as Workspace | null, addedBy: 'user' }));

type WorkspaceFields = Pick<
  client.Workspace,
  'name' | 'emoji' | 'color' | 'kind' | 'status' | 'pinned' | 'archived' | 'goal'
>;

export class Workspace {
  readonly id = randomUUID();
  readonly todoListId = newId('lst');
  fields: WorkspaceFields;
  brief: client.WorkspaceBrief = { summary: '', done: [], facts: [] };
  briefVersion = 1;
  log: client.WorkspaceLogEntry[] = [];
  changedAt = Date.now();

  constructor(
    readonly account: Account,
    fields: Pick<WorkspaceFields, 'name'> & Partial<WorkspaceFields>,
  ) {
    // The given fields come last and so override the defaults. That holds for a key given as
    // undefined too, so leave a key out to get its default.
    this.fields = { kind: 'general', status: 'active', pinned: false, archived: false, goal: '', ...fields };
    workspacesOf(account).set(this.id, this);
    timeOf(account).lists.set(this.todoListId, {
      id: this.todoListId,
      name: fields.name,
      color: null,
      isDefault: false,
      visible: true,
      provider: 'ruvo',
    });
  }

  /** They are todos like all others, in a list of their own. */
  get todos(): client.WorkspaceTodo[] {
    return [...timeOf(this.account).todos.values()]
      .filter(({ listId }) => listId === this.todoListId)
      .map(({ id, title, doneAt, assignee, dueDate, sessionId }) => ({
        id,
        title,
        done: doneAt !== null,
        assignee,
        dueDate,
        sessionId,
      }));
  }

  get chats(): Chat[] {
    // Compares the objects themselves, so a workspace must be changed in place and not swapped for
    // a copy.
    return [...chatsOf(this.account).values()].filter((chat) => placeOf(chat).workspace === this);
  }

  /**
   * The latest of its own change and its chats' activity counts as last active: a change at 100
   * and chats at 80 and 250 give 250. Without chats it is the time of the change.
   */
  get summary(): client.Workspace {
    const { id, fields, todoListId, chats, todos, changedAt } = this;
    return {
      id,
      ...fields,
      todoListId,
      lastActiveAt: Math.max(changedAt, ...chats.map(({ lastActive }) => lastActive)),
      sessionCount: chats.length,
      openTodos: todos.filter(({ done }) => !done).length,
    };
  }

  get detail(): client.WorkspaceDetail {
    const { summary, brief, briefVersion, todos, log } = this;
    return { ...summary, brief, briefVersion, todos, log };
  }

  /** Tells every device that something of it is new. */
  announce() {
    this.account.announce('workspace.updated', { workspace: this.summary });
  }
}

/** The label that the chat's rows carry. */
export function labelOf(chat: Chat): SessionWorkspace | null {
  const { workspace, addedBy } = placeOf(chat);
  // Deleting a workspace leaves the places of its chats as they are, so this check is what makes
  // their label null.
  if (!workspace || !workspacesOf(chat.account).has(workspace.id)) return null;
  const { name, emoji, color } = workspace.fields;
  return { id: workspace.id, name, emoji, color, addedBy };
}

export function place(chat: Chat, workspace: Workspace | null, addedBy = 'user') {
  // Must be read before the assignment below, or the workspace that the chat leaves would not be
  // told.
  const before = placeOf(chat).workspace;
  Object.assign(placeOf(chat), { workspace, addedBy });
  chat.account.announce('session.workspace', { sessionId: chat.id, workspace: labelOf(chat) });
  // The set tells a workspace once if the chat stays in it, and null is skipped: from none to B,
  // only B announces.
  for (const changed of new Set([before, workspace])) changed?.announce();
}
