// Which todos are due when, and what a change makes of one. Days are "YYYY-MM-DD" and compare as text.

import type { TodoPatch } from '@ruvo/protocol/time/todo-bodies';
import type { Todo } from '@ruvo/protocol/time/todos';
import { addDays, atMinutes, dayKey, fromDayKey, minutesOfDay } from './days';

/**
 * A plain date wins over a time. The time is turned into a day first, because its UTC date can
 * differ from the local one.
 */
const dueDay = ({ dueDate, dueAt }: Todo) => dueDate ?? (dueAt ? dayKey(Date.parse(dueAt)) : null);

/**
 * The due day goes before the planned one, the other way round than in `upcomingDay`.
 */
export const taskDay = (todo: Todo): string | null => dueDay(todo) ?? todo.plannedFor;

/** Whether the assistant has it, and hasn't finished. */
export const isAiActive = ({ assignee, runStatus }: Todo) =>
  assignee === 'ruvo' && !!runStatus && runStatus !== 'done';

export const upcomingDay = (todo: Todo, today: string): string | null =>
  [todo.plannedFor, dueDay(todo)].find((day) => day && day > today) ?? null;

/**
 * Plain text order, not that of a language, because sort keys are made for it.
 */
const compare = (a: string, b: string) => (a < b ? -1 : Number(a > b));
const bySortKey = (a: Todo, b: Todo) => compare(a.sortKey, b.sortKey) || compare(a.id, b.id);
const newestFirst = (a: Todo, b: Todo) => compare(b.doneAt ?? '', a.doneAt ?? '');

const isTopLevel = (listId?: string) => (todo: Todo) => !todo.parentId && (!listId || todo.listId === listId);

export interface TodaySections {
  overdue: Todo[];
  today: Todo[];
  /** What the assistant works on. */
  ruvo: Todo[];
  anytime: Todo[];
  done: Todo[];
}

/** What is due or planned for later is in none of them. */
export function todaySections(todos: readonly Todo[], today: string, listId?: string): TodaySections {
  const sections: TodaySections = { overdue: [], today: [], ruvo: [], anytime: [], done: [] };
  for (const todo of todos.filter(isTopLevel(listId))) {
    const section = sectionOf(todo, today);
    if (section) sections[section].push(todo);
  }
  // Sorting in place is fine here, as the arrays were made above and the caller's list stays
  // untouched.
  for (const name of ['overdue', 'today', 'ruvo', 'anytime'] as const) sections[name].sort(bySortKey);
  sections.done.sort(newestFirst);
  return sections;
}

function sectionOf(todo: Todo, today: string): keyof TodaySections | null {
  const { doneAt, plannedFor } = todo;
  if (doneAt) return dayKey(Date.parse(doneAt)) === today ? 'done' : null;
  if (isAiActive(todo)) return 'ruvo';
  const due = dueDay(todo);
  if (due && due < today) return 'overdue';
  if (due === today || (plannedFor && plannedFor <= today)) return 'today';
  return due || plannedFor ? null : 'anytime';
}

export interface TaskGroup {
  key: string;
  kind:
    | 'overdue'
    | 'today'
    | 'ruvo'
    | 'upcoming'
    | 'anytime'
    | 'day'
    | 'doneToday'
    | 'doneYesterday'
    | 'doneEarlier';
  /**
   * Set for groups of kind "day", whose key holds it too.
   */
  day?: string;
  items: Todo[];
}

type TodoView = 'today' | 'upcoming' | 'all' | 'done';

/** The groups of a view, without empty ones. */
export function taskGroups(
  all: readonly Todo[],
  view: TodoView,
  today: string,
  listId?: string,
): TaskGroup[] {
  const todos = all.filter(isTopLevel(listId));
  if (view === 'done') return doneGroups(todos, today);
  if (view === 'upcoming') return dayGroups(todos, today);
  // The list was filtered above already, so `listId` isn't passed on.
  const { done: _, anytime, ...now } = todaySections(todos, today);
  const groups: TaskGroup[] = (['overdue', 'today', 'ruvo'] as const).map((kind) => ({
    key: kind,
    kind,
    items: now[kind],
  }));
  if (view === 'all') {
    // `sectionOf` also gives null for what was finished on another day, hence the check of
    // `doneAt`.
    const later = todos.filter((todo) => !todo.doneAt && sectionOf(todo, today) === null);
    // What is left here has a day after today, so the empty text is just for the type.
    const day = (todo: Todo) => upcomingDay(todo, today) ?? '';
    later.sort((a, b) => compare(day(a), day(b)) || bySortKey(a, b));
    groups.push(
      { key: 'upcoming', kind: 'upcoming', items: later },
      { key: 'anytime', kind: 'anytime', items: anytime },
    );
  }
  return groups.filter(({ items }) => items.length > 0);
}

function doneGroups(todos: Todo[], today: string): TaskGroup[] {
  const yesterday = dayKey(addDays(fromDayKey(today), -1));
  const kindOf = ({ doneAt }: Todo) => {
    const day = dayKey(Date.parse(doneAt ?? ''));
    // A day after today counts as today as well.
    if (day >= today) return 'doneToday';
    return day === yesterday ? 'doneYesterday' : 'doneEarlier';
  };
  const done = todos.filter(({ doneAt }) => doneAt).sort(newestFirst);
  return (['doneToday', 'doneYesterday', 'doneEarlier'] as const)
    .map((kind) => ({ key: kind, kind, items: done.filter((todo) => kindOf(todo) === kind) }))
    .filter(({ items }) => items.length > 0);
}

function dayGroups(todos: Todo[], today: string): TaskGroup[] {
  const days = new Map<string, Todo[]>();
  for (const todo of todos) {
    const day = upcomingDay(todo, today);
    const isNow = [dueDay(todo), todo.plannedFor].some((one) => one && one <= today);
    if (day && !todo.doneAt && !isNow) days.set(day, [...(days.get(day) ?? []), todo]);
  }
  return [...days]
    .sort(([a], [b]) => compare(a, b))
    .map(([day, items]) => ({ key: `day:${day}`, kind: 'day', day, items: items.sort(bySortKey) }));
}

/**
 * A parent without subtasks has no entry, and a subtask whose parent isn't in the list is still
 * kept.
 */
export function subtasksByParent(todos: readonly Todo[]): Map<string, Todo[]> {
  const byParent = new Map<string, Todo[]>();
  for (const todo of todos) {
    if (todo.parentId) byParent.set(todo.parentId, [...(byParent.get(todo.parentId) ?? []), todo]);
  }
  for (const subtasks of byParent.values()) subtasks.sort(bySortKey);
  return byParent;
}

/** Moves a todo to a day, or takes its days away. */
export function dayPatch({ dueDate, dueAt, plannedFor }: Todo, day: string | null): TodoPatch {
  if (day === null) return { plannedFor: null, dueDate: null, dueAt: null };
  if (!dueDate && !dueAt) return { plannedFor: day };
  // The due day moves, and a time keeps its hour. A plan for another day is cleared, since it
  // could contradict the new due day, while one for the same day is left out of the patch.
  return {
    dueDate: day,
    ...(dueAt && { dueAt: onDay(day, dueAt) }),
    ...(plannedFor && plannedFor !== day && { plannedFor: null }),
  };
}

/** The same hour and minute of another day. */
const onDay = (day: string, time: string) =>
  new Date(atMinutes(fromDayKey(day), Math.floor(minutesOfDay(Date.parse(time))))).toISOString();

/** The todo as it is after the change. */
export function applyTodoPatch(
  todo: Todo,
  { done, ...patch }: TodoPatch,
  now = new Date().toISOString(),
): Todo {
  const next = { ...todo, ...patch } as Todo;
  if (done !== undefined) next.doneAt = done ? now : null;
  if (patch.agentId) next.assignee = 'ruvo';
  // Taking it back drops the helper and what is known of its run.
  if (patch.assignee === 'me' && !patch.agentId) {
    return { ...next, agentId: null, sessionId: null, runStatus: null, runSummary: null };
  }
  // Null and undefined both mean no helper, so going from one to the other is no change.
  const isOther = patch.agentId !== undefined && (patch.agentId ?? null) !== (todo.agentId ?? null);
  const isGiven = next.assignee === 'ruvo' && (todo.assignee !== 'ruvo' || isOther);
  // A patch that brings its own session describes a run that exists, which mustn't be reset to
  // "queued".
  if (!isGiven || patch.sessionId !== undefined) return next;
  return { ...next, sessionId: null, runStatus: 'queued', runSummary: null };
}
