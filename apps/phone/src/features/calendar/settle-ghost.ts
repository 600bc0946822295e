import { choose } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { createEvent } from '#/features/time/event-edits';
import type { GhostBlock } from '#/features/time/time-state';
import { dispatch, getTime } from '#/features/time/time-store';
import { accountSignal } from '#/state/account/account-signal';
import { openEvent } from './event/open-event';

/** Asks what becomes of time that is proposed for something. */
export async function settleGhost({ id, title, start, end, reason, todoId }: GhostBlock): Promise<void> {
  const account = accountSignal();
  const choice = await choose({
    title: verbatim(title),
    message: reason && verbatim(reason),
    choices: [
      { id: 'discard', label: 'Discard', style: 'destructive' },
      { id: 'adjust', label: 'Adjust' },
      { id: 'accept', label: 'Accept' },
    ],
  });
  // It may have been settled meanwhile, in the list of the day.
  if (!choice || account.aborted || !getTime().ghosts.some((ghost) => ghost.id === id)) return;
  dispatch({ t: 'ghost.remove', id });
  const todo = todoId ? { todoId } : {};
  if (choice === 'accept') await createEvent({ title, start, end, ...todo });
  if (choice === 'adjust') {
    openEvent({ kind: 'new', start: Date.parse(start), end: Date.parse(end), title, draft: todo });
  }
}
