// What people do to a todo of the day.

import { dayKey } from '@ruvo/client/time/days';
import { lastOneDone } from '@ruvo/client/time/time-cards';
import { todaySections } from '@ruvo/client/time/todo-sections';
import type { Todo } from '@ruvo/protocol/time/todos';
import { haptics } from '#/design/buttons/haptic';
import { choose } from '#/design/overlays/dialog';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { tellFailure } from '#/features/time/tell-failure';
import { deleteTodo, planTodo, todos, updateTodo } from '#/features/time/todos';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';

export function checkTodo(todo: Todo): void {
  if (todo.doneAt) {
    void haptics.tap();
  } else {
    void haptics.success();
    const { overdue, today } = todaySections([...todos.get().rows.values()], dayKey(clock.now()));
    if (lastOneDone([...overdue, ...today], todo.id)) toast('All done for today', 'sparkles');
  }
  updateTodo(todo, { done: !todo.doneAt }).catch(tellFailure);
}

/** One that is put off is gone from the list of the day. */
export function putTodo(todo: Todo, day: 'today' | 'tomorrow'): void {
  planTodo(todo, day).catch(tellFailure);
  if (day === 'tomorrow') toast('Planned for tomorrow');
}

export async function openTodoMenu(todo: Todo): Promise<void> {
  const account = accountSignal();
  const today = dayKey(clock.now());
  const choice = await choose({
    title: verbatim(todo.title),
    choices: [
      // The only way there for those who don't swipe.
      ...(todo.plannedFor === today || todo.doneAt ? [] : [{ id: 'today', label: 'Do today' } as const]),
      { id: 'tomorrow', label: 'Do tomorrow' },
      { id: 'delete', label: 'Delete', style: 'destructive' },
      // Android shows three of them; there, a press beside the menu cancels.
      { id: 'cancel', label: 'Cancel', style: 'cancel' },
    ],
  });
  if (account.aborted) return;
  if (choice === 'today' || choice === 'tomorrow') putTodo(todo, choice);
  if (choice === 'delete') deleteTodo(todo).catch(tellFailure);
}
