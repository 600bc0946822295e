// One line makes a todo: "Call mom !high #Family".

import { dayKey } from '@ruvo/client/time/days';
import { parseTodoText, writeTodoText } from '@ruvo/client/time/todo-text';
import type { TodoInput } from '@ruvo/protocol/time/todo-bodies';
import { foldCase } from '@ruvo/protocol/values/fold-case';
import { haptics } from '#/design/buttons/haptic';
import { tellFailure } from '#/features/time/tell-failure';
import { addTodo, todoLists } from '#/features/time/todos';
import { clock } from '#/platform/clock';
import { draftText, writeDraft } from '#/state/outbox/drafts';
import { forget, type KeptChange } from '#/state/records/kept-changes';
import { getToday, setToday } from './today-state';

/** The draft of the next todo. */
export const TODO_LINE = 'calendar.todo';

export function writeLine(text: string) {
  writeDraft(TODO_LINE, text);
  if (text.trim() === '') setToday({ returned: null });
}

const listNamed = (name: string) =>
  [...todoLists.get().rows.values()].find((list) => foldCase(list.name) === foldCase(name));

export function submitLine(): void {
  const text = draftText(TODO_LINE);
  if (!text.trim()) return;
  // The parser asks whether a list of that name exists, ignoring case.
  const { title, priority, listName } = parseTodoText(text, (name) => !!listNamed(name));
  const list = listName && listNamed(listName);
  const { listId, ...more } = getToday().returned?.input ?? { plannedFor: dayKey(clock.now()) };
  void haptics.send();
  addTodo({ ...more, title, priority, ...(list && { listId: list.id }) }).catch(tellFailure);
  // Must follow the reading of `returned`, which this clears. It doesn't wait for the saving.
  writeLine('');
}

/** Puts a todo that couldn't be saved back into the line, as it was written. */
export function takeBack({ key, wish, why }: KeptChange): void {
  const input = wish as TodoInput;
  const { title, priority = 0, listId } = input;
  const list = todoLists.find(listId ?? '');
  writeDraft(TODO_LINE, writeTodoText({ title, priority, listName: list?.name ?? null }));
  setToday({ returned: { input, why: why ?? '' } });
  void forget(key);
}
