// What the service takes to change, order and plan todos.

import { z } from 'zod';
import { shortText, trimmed } from '../values/fields';
import { partialPatch } from '../values/partial-patch';
import { isValidRrule } from './recurrence';
import { CalendarDate, Color, Moment, RecordId } from './time-fields';
import { TODO_SUGGESTION_KINDS, TODO_SUGGESTIONS_MAX } from './todos';

export const TodoInput = z.object({
  title: trimmed(500),
  notes: shortText(10_000).nullish(),
  listId: RecordId.optional(),
  dueDate: CalendarDate.nullish(),
  dueAt: Moment.nullish(),
  plannedFor: CalendarDate.nullish(),
  priority: z.union([z.literal(0), z.literal(1), z.literal(2), z.literal(3)]).optional(),
  parentId: RecordId.nullish(),
  recurrence: shortText(500).refine(isValidRrule, 'not a valid RRULE (e.g. FREQ=WEEKLY)').nullish(),
  assignee: z.enum(['me', 'ruvo']).optional(),
  sessionId: shortText(120).nullish(),
  agentId: RecordId.nullish(),
});
export type TodoInput = z.infer<typeof TodoInput>;

export const TodoPatch = partialPatch(TodoInput).extend({
  done: z.boolean().optional(),
  sortKey: shortText(64).optional(),
});
export type TodoPatch = z.infer<typeof TodoPatch>;

export const TodosQuery = z.object({
  view: z.enum(['today', 'upcoming', 'all', 'done', 'list']).default('today'),
  listId: RecordId.optional(),
  date: CalendarDate.optional(),
});
/**
 * The type before parsing, so a caller may leave out the view, which parsing sets to "today".
 */
export type TodosQuery = z.input<typeof TodosQuery>;

/** The todo comes after `after` and before `before`. */
export const ReorderBody = z.object({ id: RecordId, before: RecordId.nullish(), after: RecordId.nullish() });

export const TodoListInput = z.object({
  name: trimmed(120),
  color: Color.nullish(),
  isDefault: z.boolean().optional(),
  visible: z.boolean().optional(),
});
export type TodoListInput = z.infer<typeof TodoListInput>;

export const PlanDayBody = z.object({ date: CalendarDate, todoIds: z.array(RecordId).max(50).optional() });

/** A change that the assistant proposes. */
export const TodoSuggestionInput = z
  .object({
    kind: z.enum(TODO_SUGGESTION_KINDS),
    todoId: RecordId.optional(),
    fields: partialPatch(TodoInput.omit({ sessionId: true })).optional(),
    reason: z.string().trim().max(300).default(''),
  })
  .superRefine(({ kind, todoId, fields }, { addIssue }) => {
    const refuse = (path: string[], message: string) => addIssue({ code: 'custom', path, message });
    if (kind === 'add') {
      if (!fields?.title) refuse(['fields', 'title'], 'an add suggestion needs fields.title');
      return;
    }
    if (!todoId) refuse(['todoId'], `a ${kind} suggestion needs todoId`);
    // Unknown names are already gone by now, so fields of { other: 1 } count as empty. A null
    // counts as a change: { dueDate: null } passes.
    if (kind === 'update' && Object.keys(fields ?? {}).length === 0) {
      refuse(['fields'], 'an update suggestion needs the fields to change');
    }
  });

/**
 * One suggestion too many refuses the whole body; the list isn't cut to the limit.
 */
export const TodoSuggestBody = z.object({
  suggestions: z.array(TodoSuggestionInput).min(1).max(TODO_SUGGESTIONS_MAX),
});
