// The todos, and what people do to them. Each change fails when nothing comes of it.

import { readRows } from '@ruvo/client/calls/read-rows';
import { addDays, dayKey } from '@ruvo/client/time/days';
import { keyBetween } from '@ruvo/client/time/order-keys';
import { applyTodoPatch } from '@ruvo/client/time/todo-sections';
import type { TodoInput, TodoPatch } from '@ruvo/protocol/time/todo-bodies';
import type { Todo, TodoList } from '@ruvo/protocol/time/todos';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { createRecords } from '#/state/records/create-records';
import { shared } from '#/state/records/shared';
import { draftTodo } from './drafts';
import { tellFailure, tellLost } from './tell-failure';

/** More would find no room. */
const CACHED_MAX = 250;

function parse(value: unknown): Todo | null {
  const { id, title, sortKey } = recordOf(value);
  return isText(id) && typeof title === 'string' && typeof sortKey === 'string' ? (value as Todo) : null;
}

async function todosOf(...views: ('all' | 'today' | 'done')[]): Promise<Todo[]> {
  const answers = await Promise.all(views.map((view) => ostrel.time.todos({ view })));
  return answers.flatMap((answer) => readRows(answer, parse));
}

/** Many that were changed offline are looked up at once, and the server only tells of all. */
const everyTodo = shared(() => todosOf('all', 'done'));

export const todos = createRecords<Todo>({
  name: 'todos',
  parse,
  async load(run) {
    const asked = todos.moment();
    const [open, today] = await Promise.all([
      todosOf('all'),
      // Without them, those that are done stay as they are known.
      todosOf('today').catch(() => null),
    ]);
    if (run.aborted) return;
    const done = today?.filter(({ doneAt }) => doneAt) ?? [];
    todos.take([...done, ...open], asked, ({ doneAt }) => !doneAt || today !== null);
  },
  loadOne: async (wanted) => (await everyTodo()).find(({ id }) => id === wanted),
  mark: (todo) => ({ ...todo, syncState: 'pending' }),
  changedAt: 'updatedAt',
  cached: (all) => all.sort((a, b) => Number(!!a.doneAt) - Number(!!b.doneAt)).slice(0, CACHED_MAX),
  onLost: tellLost,
});

export const todoLists = createRecords<TodoList>({
  name: 'todo-lists',
  parse(value) {
    const { id, name } = recordOf(value);
    return isText(id) && isText(name) ? (value as TodoList) : null;
  },
  load: () => ostrel.time.todoLists(),
  loadOne: async (wanted) => (await ostrel.time.todoLists()).find(({ id }) => id === wanted),
  cached: (lists) => lists,
});

const defaultList = () => [...todoLists.get().rows.values()].find(({ isDefault }) => isDefault);

/** A todo as somebody writes it. */
export interface NewTodo extends TodoInput {
  /** The line out of which it was read. */
  line?: string;
  /** It was written on the screen of a workspace. */
  isStep?: true;
}

const inputOf = ({ line: _, isStep: __, ...input }: NewTodo): TodoInput => input;

export const addTodo = todos.creation<NewTodo>('create', {
  draft: ({ listId = defaultList()?.id, ...todo }) =>
    draftTodo([...todos.get().rows.values()], todoLists.find(listId ?? ''), { ...inputOf(todo), listId }),
  send: ({ listId = defaultList()?.id, ...todo }) => ostrel.time.createTodo({ ...inputOf(todo), listId }),
  isTwin: (draft, todo) => draft.title.trim() === todo.title,
  near: shared(() => todosOf('all', 'today')),
  isWritten: true,
});

interface TodoChange extends TodoPatch {
  /** When it was made. */
  at: string;
}

const update = todos.change<TodoChange>('update', {
  apply: (todo, { at, ...patch }) => applyTodoPatch(todo, patch, at),
  about: (todo, { at: _, ...patch }) =>
    Object.keys(patch).map((name) => (name === 'done' ? !!todo.doneAt : todo[name as keyof Todo])),
  send: (id, { at: _, ...patch }) => ostrel.time.updateTodo(id, patch),
  isWritten: ({ title, notes }) => Boolean(title || notes),
  outlives: true,
});

export const updateTodo = (todo: Todo, patch: TodoPatch) =>
  update(todo, { ...patch, at: new Date(clock.now()).toISOString() });

export const planTodo = (todo: Todo, day: 'today' | 'tomorrow') =>
  updateTodo(todo, { plannedFor: dayKey(addDays(clock.now(), day === 'today' ? 0 : 1)) });

const remove = todos.change<object>('remove', {
  apply: () => null,
  /** Who deletes it has seen this of it. */
  about: ({ title, notes }) => [title, notes],
  send: (id) => ostrel.time.deleteTodo(id),
  outlives: true,
});

export const deleteTodo = (todo: Todo) => remove(todo, {});

/** Also one that the phone doesn't know. Undefined when it is gone. */
export async function todoById(id: string): Promise<Todo | undefined> {
  if (!todos.find(id)) await todos.reloadOne(id);
  return todos.find(id);
}

/** Gives whether it is done. */
export async function completeTodoById(id: string): Promise<boolean> {
  const todo = await todoById(id);
  return todo !== undefined && (await updateTodo(todo, { done: true }).catch(tellFailure)) !== null;
}

interface Place {
  /** Null where there is no room: keys that were made elsewhere may be the same. */
  sortKey: string | null;
  after: string | null;
  before: string | null;
}

const reorder = todos.change<Place>('reorder', {
  apply: (todo, { sortKey }) => ({ ...todo, sortKey: sortKey ?? todo.sortKey }),
  /** The server makes keys of its own, and to move it there twice does no harm. */
  about: () => null,
  async send(id, { sortKey, ...place }) {
    const [after, before] = await Promise.all(
      [place.after, place.before].map((other) => other && todos.serverId(other)),
    );
    const moved = await ostrel.time.reorderTodo(id, { after, before });
    // Others may have been moved next to it meanwhile, by the key that it has here.
    return moved && sortKey ? { ...moved, sortKey } : moved;
  },
  outlives: true,
});

/** Puts it between two others; null stands for the beginning and the end. */
export const reorderTodo = (todo: Todo, previous: Todo | null, next: Todo | null) =>
  reorder(todo, {
    sortKey: keyBetweenTodos(previous, next),
    after: previous?.id ?? null,
    before: next?.id ?? null,
  });

function keyBetweenTodos(previous: Todo | null, next: Todo | null): string | null {
  try {
    return keyBetween(previous?.sortKey, next?.sortKey);
  } catch {
    return null;
  }
}
