import type { SyncState } from './calendar';

export const TODO_PROVIDERS = ['ruvo', 'todoist', 'google_tasks', 'ms_todo', 'caldav'] as const;
/** How far the assistant is with a todo that was given to it. */
export const TODO_RUN_STATUSES = ['queued', 'running', 'needs_input', 'done', 'failed'] as const;
export const TODO_SUGGESTION_KINDS = ['add', 'update', 'complete', 'delete'] as const;
export const TODO_SUGGESTIONS_MAX = 20;

type TodoProvider = (typeof TODO_PROVIDERS)[number];

export interface Todo {
  id: string;
  listId: string;
  title: string;
  notes: string | null;
  dueDate: string | null;
  dueAt: string | null;
  /** The day for which its owner planned it. */
  plannedFor: string | null;
  scheduledEventId: string | null;
  /** From none to high. */
  priority: 0 | 1 | 2 | 3;
  doneAt: string | null;
  /** Its place among the others, compared character by character. */
  sortKey: string;
  parentId: string | null;
  recurrence: string | null;
  assignee: 'me' | 'ruvo';
  sessionId: string | null;
  automationId: string | null;
  agentId: string | null;
  runStatus: (typeof TODO_RUN_STATUSES)[number] | null;
  runSummary: string | null;
  createdBy: string;
  /** From an earlier day. */
  carriedOver: boolean;
  syncState: SyncState;
  provider: TodoProvider;
  updatedAt: string;
}

export interface TodoList {
  id: string;
  name: string;
  color: string | null;
  /** New todos go there. */
  isDefault: boolean;
  visible: boolean;
  provider: TodoProvider;
}

export interface TodoSuggestion {
  id: string;
  createdAt: string;
  kind: (typeof TODO_SUGGESTION_KINDS)[number];
  todoId?: string;
  fields?: Partial<Todo>;
  reason: string;
}
