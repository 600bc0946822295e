import { dayAfter, dayKey, fromDayKey } from '@ruvo/client/time/days';
import { keyBetween } from '@ruvo/client/time/order-keys';
import { applyTodoPatch, taskDay } from '@ruvo/client/time/todo-sections';
import {
  PlanDayBody,
  ReorderBody,
  TodoInput,
  TodoListInput,
  TodoPatch,
  TodosQuery,
} from '@ruvo/protocol/time/todo-bodies';
import type { Todo, TodoList } from '@ruvo/protocol/time/todos';
import { partialPatch } from '@ruvo/protocol/values/partial-patch';
import type { App } from '../app';
import { readBody } from '../read-body';
import { readQuery } from '../read-query';
import { notFound } from '../refusal';
import type { Account, World } from '../world';
import { change } from './changes';
import { eventFor, eventsBetween } from './events';
import { freeTimes } from './free-times';
import { inZoneOf } from './in-zone';
import { listOf, newId, now, type TimeRecords, timeOf } from './time-records';

const BLOCK_MIN = 30;

const told = (account: Account, todo: Todo): Todo => ({
  ...todo,
  scheduledEventId: eventFor(timeOf(account), todo)?.id ?? null,
});

export function todos(app: App, world: World) {
  app.get('/v1/todos', (c) => {
    const { view, listId, date } = readQuery(c, TodosQuery);
    const all = [...timeOf(c.var.account).todos.values()].filter((todo) => !listId || todo.listId === listId);
    return c.json({
      todos: inZoneOf(c.var.account, () => {
        // Must be asked within the zone: near midnight, the service's own day may differ from the
        // user's.
        const today = date ?? dayKey(Date.now());
        return all.filter((todo) => isIn(view, todo, today)).map((todo) => told(c.var.account, todo));
      }),
    });
  });

  app.post('/v1/todos', async (c) => {
    const { account } = c.var;
    const input = await readBody(c, TodoInput);
    const todo = change(account, 'todos', (records) => createTodo(records, input));
    if (todo.assignee === 'ruvo') void work(world, account, todo.id);
    return c.json(todo);
  });

  app.post('/v1/todos/reorder', async (c) => {
    const { id, before, after } = await readBody(c, ReorderBody);
    const moved = change(c.var.account, 'todos', ({ todos }) => {
      const keyOf = (other?: string | null) => (other ? todoIn(todos, other).sortKey : null);
      const [above, below] = [keyOf(after), keyOf(before)];
      const sortKey = keyBetween(above, above && below && above >= below ? null : below);
      return save(todos, { ...todoIn(todos, id), sortKey });
    });
    return c.json(told(c.var.account, moved));
  });

  app.post('/v1/todos/plan-day', async (c) => {
    const { date, todoIds } = await readBody(c, PlanDayBody);
    const { account } = c.var;
    return c.json({ blocks: inZoneOf(account, () => planDay(timeOf(account), date, todoIds)) });
  });

  app.get('/v1/todos/suggestions', (c) =>
    c.json({ suggestions: [...timeOf(c.var.account).suggestions.values()] }),
  );

  app.post('/v1/todos/suggestions/:id/accept', (c) => {
    change(c.var.account, 'todos', (records) => accept(records, c.req.param('id')));
    return c.json({ ok: true });
  });

  app.post('/v1/todos/suggestions/:id/dismiss', (c) => {
    // An id that isn't there is no error, so dismissing twice is answered the same way.
    timeOf(c.var.account).suggestions.delete(c.req.param('id'));
    return c.json({ ok: true });
  });

  app.patch('/v1/todos/:id', async (c) => {
    const { account } = c.var;
    const patch = await readBody(c, TodoPatch);
    const before = todoIn(timeOf(account).todos, c.req.param('id'));
    const after = change(account, 'todos', ({ todos }) => save(todos, applyTodoPatch(before, patch)));
    if (after.runStatus === 'queued' && before.runStatus !== 'queued') void work(world, account, after.id);
    return c.json(told(account, after));
  });

  app.delete('/v1/todos/:id', (c) => {
    change(c.var.account, 'todos', ({ todos }) => todos.delete(todoIn(todos, c.req.param('id')).id));
    return c.body(null, 204);
  });

  app.post('/v1/todos/:id/run', (c) => {
    const { account } = c.var;
    const given = change(account, 'todos', ({ todos }) =>
      save(todos, { ...todoIn(todos, c.req.param('id')), assignee: 'ruvo', runStatus: 'queued' }),
    );
    void work(world, account, given.id);
    return c.json(told(account, given));
  });

  app.get('/v1/todo-lists', (c) => c.json({ lists: [...timeOf(c.var.account).lists.values()] }));

  app.post('/v1/todo-lists', async (c) => {
    const input = await readBody(c, TodoListInput);
    return c.json(saveList(c.var.account, listOf(newId('lst'), input.name, input)));
  });

  app.patch('/v1/todo-lists/:id', async (c) => {
    const { account } = c.var;
    const patch = await readBody(c, partialPatch(TodoListInput));
    const list = timeOf(account).lists.get(c.req.param('id'));
    if (!list) throw notFound('list');
    return c.json(saveList(account, { ...list, ...patch }));
  });
}

const EVENING = '21:00';

/** Finds time for todos on a day, but not at night. Unless some are named, these are the day's own. */
export function planDay(records: TimeRecords, date: string, todoIds?: readonly string[]) {
  const wanted = [...records.todos.values()]
    .filter((todo) => !todo.doneAt && !todo.parentId && !eventFor(records, todo))
    .filter((todo) => (todoIds ? todoIds.includes(todo.id) : isIn('today', todo, date)))
    .sort((a, b) => b.priority - a.priority || (a.sortKey < b.sortKey ? -1 : 1));
  // Today is planned from now on. For a day gone by, now lies past its end, so nothing is found.
  const [from, to] = [Math.max(fromDayKey(date), Date.now()), dayAfter(fromDayKey(date))];
  // Makes the day a working day whatever the settings say, so that a Sunday can be planned too,
  // and stretches it to nine in the evening.
  const hours = { ...records.settings, workDays: [new Date(from).getDay()], workEnd: EVENING };
  const free = freeTimes(hours, eventsBetween(records, from, to), from, to, {
    durationMin: BLOCK_MIN,
    workingHoursOnly: true,
  });
  return wanted.flatMap(({ id, title }, index) => {
    const time = free[index];
    return time ? [{ todoId: id, title, ...time }] : [];
  });
}

function saveList(account: Account, list: TodoList): TodoList {
  const { lists } = timeOf(account);
  // At most one list is the default. The others are cleared before this one is stored, as the loop
  // may also meet its old version.
  if (list.isDefault) for (const other of lists.values()) other.isDefault = false;
  lists.set(list.id, list);
  account.announce('todo.changed', {});
  return list;
}

function isIn(view: string, todo: Todo, today: string): boolean {
  const { doneAt, plannedFor } = todo;
  const day = taskDay(todo);
  switch (view) {
    case 'today':
      // What was done today stays in view for the day; what was done earlier is gone from it.
      if (doneAt) return dayKey(Date.parse(doneAt)) === today;
      return [day, plannedFor].some((one) => one && one <= today);
    case 'upcoming':
      return !doneAt && !!day && day > today;
    case 'done':
      return !!doneAt;
    case 'all':
      return !doneAt;
    default:
      return true;
  }
}

function todoIn(todos: Map<string, Todo>, id: string): Todo {
  const todo = todos.get(id);
  if (!todo) throw notFound('todo');
  return todo;
}

function save(todos: Map<string, Todo>, todo: Todo): Todo {
  const saved: Todo = { ...todo, syncState: 'synced', updatedAt: now() };
  todos.set(todo.id, saved);
  return saved;
}

export function createTodo({ todos, lists }: TimeRecords, input: TodoInput): Todo {
  // Without a list, or with one that doesn't exist, it goes into the default list.
  const list = lists.get(input.listId ?? '') ?? [...lists.values()].find(({ isDefault }) => isDefault);
  const first = [...todos.values()].map(({ sortKey }) => sortKey).sort()[0];
  // Input replaces the values above it, but not those below, such as the id, the list found and
  // the state of the run.
  return save(todos, {
    notes: null,
    dueDate: null,
    dueAt: null,
    plannedFor: null,
    priority: 0,
    parentId: null,
    recurrence: null,
    assignee: 'me',
    sessionId: null,
    agentId: null,
    ...input,
    id: newId('todo'),
    listId: list?.id ?? '',
    scheduledEventId: null,
    doneAt: null,
    sortKey: keyBetween(null, first),
    automationId: null,
    runStatus: input.assignee === 'ruvo' ? 'queued' : null,
    runSummary: null,
    createdBy: 'user',
    carriedOver: false,
    syncState: 'synced',
    provider: list?.provider ?? 'ruvo',
    updatedAt: now(),
  });
}

function accept(records: TimeRecords, id: string) {
  const { todos, suggestions } = records;
  const suggestion = suggestions.get(id);
  if (!suggestion) throw notFound('suggestion');
  suggestions.delete(id);
  const { kind, todoId = '', fields } = suggestion;
  if (kind === 'add') createTodo(records, fields as TodoInput);
  else if (kind === 'delete') todos.delete(todoId);
  else
    save(
      todos,
      applyTodoPatch(todoIn(todos, todoId), kind === 'complete' ? { done: true } : (fields as TodoPatch)),
    );
}

/** The assistant does what a todo says. */
async function work(world: World, account: Account, id: string) {
  const tell = (changes: Partial<Todo>) => {
    const { todos } = timeOf(account);
    const todo = todos.get(id);
    if (todo?.assignee !== 'ruvo') return;
    save(todos, { ...todo, ...changes });
    account.announce('todo.changed', {});
  };
  try {
    await world.pause(1500);
    tell({ runStatus: 'running' });
    await world.pause(6000);
    tell({ runStatus: 'done', runSummary: 'Done. The result is in your files.', doneAt: now() });
  } catch {
    // The service has ended.
  }
}
