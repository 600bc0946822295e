// One line makes a todo: "Call mom !high #Family".

import { dayKey } from '@ruvo/client/time/days';
import { parseTodoText, writeTodoText } from '@ruvo/client/time/todo-text';
import type { TodoInput } from '@ruvo/protocol/time/todo-bodies';
import { haptics } from '#/design/buttons/haptic';
import { getTime } from '#/features/time/time-store';
import { addTodo } from '#/features/time/todo-edits';
import { forgetEdit, type UnsavedEdit } from '#/features/time/unsaved-edits';
import { clock } from '#/platform/clock';
import { getToday, setToday } from './today-state';

export const writeLine = (text: string) => setToday({ text, ...(text.trim() === '' && { returned: null }) });

const listNamed = (name: string) =>
  getTime().lists.find((list) => list.name.toLowerCase() === name.toLowerCase());

export function submitLine(): void {
  const { text, returned } = getToday();
  if (!text.trim()) return;
  const { title, priority, listName } = parseTodoText(text, (name) => !!listNamed(name));
  const list = listName && listNamed(listName);
  const { listId, ...more } = returned?.input ?? { plannedFor: dayKey(clock.now()) };
  void haptics.send();
  setToday({ text: '', returned: null });
  void addTodo({ ...more, title, priority, ...(list && { listId: list.id }) });
}

/** Puts a todo that was refused back into the line, as it was written. */
export function takeBack(edit: UnsavedEdit): void {
  const input = edit.typed as TodoInput;
  const { title, priority = 0, listId } = input;
  const list = getTime().lists.find(({ id }) => id === listId);
  setToday({
    text: writeTodoText({ title, priority, listName: list?.name ?? null }),
    returned: { input, why: edit.why ?? '' },
  });
  forgetEdit(edit);
}
