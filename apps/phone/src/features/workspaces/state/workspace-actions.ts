// What people do to workspaces. Each fails with the server's error, for its screen to tell.

import type {
  Workspace,
  WorkspaceBrief,
  WorkspaceDetail,
  WorkspaceTodo,
} from '@ruvo/client/account/workspace-types';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { newId } from '@ruvo/client/transcript/new-id';
import { accountSignal } from '#/state/account/account-signal';
import { forAccount } from '#/state/account/for-account';
import { isNetworkError } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { keepSame } from '#/state/keep-same';
import { isNotFound } from '#/state/outbox/outbox-delivery';
import { inLine } from './in-line';
import { loadWorkspace, outdateLoads, reloadWorkspace, removeWorkspace } from './workspace-loads';
import { applyDetail, type Change, getWorkspaces, showUnsaved } from './workspaces-store';

/** Takes over an answer that tells all of a workspace as it is after a change. */
function take(detail: WorkspaceDetail): WorkspaceDetail {
  outdateLoads(detail.id);
  applyDetail(detail);
  return detail;
}

type WorkspacePatch = Partial<
  Pick<Workspace, 'name' | 'emoji' | 'color' | 'status' | 'pinned' | 'archived' | 'goal'>
>;

export async function updateWorkspace(id: string, patch: WorkspacePatch): Promise<WorkspaceDetail> {
  const settle = showUnsaved(id, (workspace) => ({ ...workspace, ...patch }));
  try {
    const detail = await inLine(id, () => ostrel.updateWorkspace(id, patch));
    settle(true);
    return take(detail);
  } catch (error) {
    settle(false);
    throw error;
  }
}

export async function deleteWorkspace(id: string): Promise<void> {
  await forAccount(() => ostrel.deleteWorkspace(id)).catch((error) => {
    if (!isNotFound(error)) throw error;
  });
  removeWorkspace(id);
}

/**
 * Fails with a conflict when the brief has changed since that version, and has the newer one loaded by then. That may be this
 * very brief: an earlier answer got lost.
 */
export async function saveBrief(
  id: string,
  brief: WorkspaceBrief,
  expectedVersion?: number,
): Promise<WorkspaceDetail> {
  try {
    return take(await forAccount(() => ostrel.setWorkspaceBrief(id, brief, expectedVersion)));
  } catch (error) {
    const newer = isConflict(error) && (await forAccount(() => loadWorkspace(id)).catch(() => null));
    if (newer && keepSame(brief, newer.brief) === brief) return newer;
    throw error;
  }
}

export const isConflict = (error: unknown): boolean =>
  error instanceof OstrelApiError && error.code === 'version_conflict';

export async function toggleWorkspaceTodo(id: string, { id: todoId, done }: WorkspaceTodo): Promise<void> {
  await changeTodos(
    id,
    (todos) => todos.map((todo) => (todo.id === todoId ? { ...todo, done: !done } : todo)),
    () => ostrel.time.updateTodo(todoId, { done: !done }),
    (todos) => todos.some((todo) => todo.id === todoId && todo.done === !done),
  );
}

const UNSAVED = 'tmp';

/** The server doesn't know it yet, so nothing can be done with it. */
export const isUnsaved = ({ id }: WorkspaceTodo): boolean => id.startsWith(UNSAVED);

export async function addWorkspaceTodo(id: string, title: string): Promise<void> {
  const { todoListId: listId, todos: before = [] } = getWorkspaces().details.get(id) ?? {};
  if (!listId) throw new Error('This workspace has no todo list.');
  let todo: WorkspaceTodo = {
    id: newId(UNSAVED),
    title,
    done: false,
    assignee: 'me',
    dueDate: null,
    sessionId: null,
  };
  await changeTodos(
    id,
    (todos) => [...todos.filter(({ done }) => !done), todo, ...todos.filter(({ done }) => done)],
    async () => {
      const { id } = await ostrel.time.createTodo({ title, listId });
      todo = { ...todo, id };
    },
    (todos) => todos.some((one) => one.title === title && !before.some(({ id }) => id === one.id)),
  );
}

/**
 * Shows the changed todos at once, and loads them anew after that. `isDone` finds the change among those of the server, for
 * when its answer alone has got lost.
 */
async function changeTodos(
  id: string,
  change: (todos: WorkspaceTodo[]) => WorkspaceTodo[],
  ask: () => Promise<unknown>,
  isDone: (todos: WorkspaceTodo[]) => boolean,
) {
  const account = accountSignal();
  const changed: Change = (workspace) =>
    'todos' in workspace ? { ...workspace, todos: change(workspace.todos) } : workspace;
  const settle = showUnsaved(id, changed);
  let isKept = false;
  try {
    await inLine(id, ask);
    isKept = true;
  } catch (error) {
    const found = isNetworkError(error) && (await forAccount(() => loadWorkspace(id)).catch(() => null));
    if (!found || !isDone(found.todos)) throw error;
  } finally {
    settle(isKept);
    if (!account.aborted) {
      outdateLoads(id);
      reloadWorkspace(id);
    }
  }
}
