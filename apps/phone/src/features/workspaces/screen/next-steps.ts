import type { WorkspaceDetail, WorkspaceTodo } from '@ruvo/client/account/workspace-types';
import type { Todo } from '@ruvo/protocol/time/todos';

type Steps = Pick<WorkspaceDetail, 'todos' | 'todoListId'>;

const asStep = ({ id, title, doneAt, assignee, dueDate, sessionId }: Todo): WorkspaceTodo => ({
  id,
  title,
  done: doneAt !== null,
  assignee,
  dueDate,
  sessionId,
});

/** A workspace's next steps are todos: what people do to those shows here at once. */
export function nextSteps(
  { todos: told, todoListId }: Steps,
  known: ReadonlyMap<string, Todo>,
): WorkspaceTodo[] {
  const own = [...known.values()].filter(({ listId }) => listId === todoListId);
  const ids = new Set(told.map(({ id }) => id));
  const others = own.filter(({ id }) => !ids.has(id));
  // Until the server has answered, the todos hide what has come of a new one.
  const isTwin = ({ id, title, done }: WorkspaceTodo) =>
    !done && !known.has(id) && others.some((todo) => todo.syncState === 'pending' && todo.title === title);
  const now = told
    .filter((step) => !isTwin(step))
    .map((step) => {
      const todo = known.get(step.id);
      return todo ? asStep(todo) : step;
    });
  return [...now, ...others.map(asStep)];
}
