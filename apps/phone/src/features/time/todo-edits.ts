// What people do to their todos.

import { addDays, dayKey } from '@ruvo/client/time/days';
import { keyBetween } from '@ruvo/client/time/order-keys';
import { applyTodoPatch } from '@ruvo/client/time/todo-sections';
import type { TodoInput, TodoPatch } from '@ruvo/protocol/time/todo-bodies';
import type { Todo } from '@ruvo/protocol/time/todos';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { draftTodo, isSameTodo } from './drafts';
import { createRowEdits } from './row-edits';
import { sureRequest } from './sure-request';
import { reloadTodosSoon } from './time-news';
import { todoOf } from './time-state';
import { dispatch, getTime } from './time-store';
import type { UnsavedEdit } from './unsaved-edits';

const todos = createRowEdits('todo', {
  rows: (state) => state.todos,
  pending: (state) => state.pendingTodos,
  rowOf: todoOf,
  read: async (id) => (await todosOf('all', 'done')).find((todo) => todo.id === id),
  reload: reloadTodosSoon,
});

const todosOf = async (...views: ('all' | 'today' | 'done')[]): Promise<Todo[]> =>
  (await Promise.all(views.map((view) => ostrel.time.todos({ view })))).flat();

/** Whoever made an offer of it shows that again if it is refused. */
export function addTodo(input: TodoInput, isOffer = false): Promise<Todo | null> {
  const listId = input.listId ?? getTime().lists.find(({ isDefault }) => isDefault)?.id;
  return todos.create(draftTodo(getTime(), input), {
    send: () => ostrel.time.createTodo({ ...input, listId }),
    find: todosLike,
    typed: input,
    isOffer,
  });
}

const todosLike = async (draft: Pick<Todo, 'title'>) =>
  (await todosOf('all', 'today')).filter((todo) => isSameTodo(draft, todo));

/** Gives the id of a todo, if the server has what was written before the app ended. */
export const findSavedTodo = async ({ isNew, id, typed }: UnsavedEdit): Promise<string | undefined> =>
  isNew ? (await todosLike(typed as TodoInput))[0]?.id : todos.findSaved(id, typed);

export const updateTodo = (todo: Todo, patch: TodoPatch) =>
  todos.change(todo, {
    apply: (now) => applyTodoPatch(now, patch, new Date(clock.now()).toISOString()),
    about: (row) =>
      Object.keys(patch).map((name) => (name === 'done' ? !!row.doneAt : row[name as keyof Todo])),
    send: (id) => ostrel.time.updateTodo(id, patch),
    [patch.title || patch.notes ? 'typed' : 'deed']: patch,
  });

/** Gives whether it is done. The phone may not know the todo: then nobody is told when it fails. */
export async function completeTodoById(id: string): Promise<boolean> {
  const todo = todoOf(getTime(), id);
  if (todo) return (await updateTodo(todo, { done: true })) !== null;
  const account = accountSignal();
  const done = () => ostrel.time.updateTodo(id, { done: true });
  const row = await sureRequest(done, async () => void (await todosOf('all'))).catch(() => null);
  if (account.aborted || row === null) return false;
  if (row) dispatch({ t: 'todo.upsert', row });
  return true;
}

/** Puts it between two others; null stands for the beginning and the end. */
export function reorderTodo(todo: Todo, previous: Todo | null, next: Todo | null) {
  const sortKey = keyBetweenTodos(previous, next);
  return todos.change(todo, {
    apply: (now) => ({ ...now, sortKey: sortKey ?? now.sortKey }),
    send: async (id) => {
      const [after, before] = await Promise.all([previous, next].map((one) => one && todos.serverId(one.id)));
      const moved = await ostrel.time.reorderTodo(id, { after, before });
      // Others may have been moved next to it meanwhile, by the key that it has here.
      return moved && sortKey ? { ...moved, sortKey } : moved;
    },
  });
}

/** Null when there is no room: keys that were made elsewhere may be the same. */
function keyBetweenTodos(previous: Todo | null, next: Todo | null): string | null {
  try {
    return keyBetween(previous?.sortKey, next?.sortKey);
  } catch {
    return null;
  }
}

export const deleteTodo = (todo: Todo) =>
  todos.remove(todo, (id) => ostrel.time.deleteTodo(id), { removed: 'this' });

export const planTodo = (todo: Todo, day: 'today' | 'tomorrow') =>
  updateTodo(todo, { plannedFor: dayKey(addDays(clock.now(), day === 'today' ? 0 : 1)) });
