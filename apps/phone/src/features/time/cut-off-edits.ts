import type { EventInput } from '@ruvo/protocol/time/calendar-bodies';
import type { TodoInput } from '@ruvo/protocol/time/todo-bodies';
import { accountSignal } from '#/state/account/account-signal';
import { answered } from '#/state/connection/answered';
import { isEventThere } from './event-edits';
import { isTodoThere } from './todo-edits';
import { cutOffEdits, forgetEdit, refuseEdit, type UnsavedEdit } from './unsaved-edits';

function isThere({ kind, isNew, typed }: UnsavedEdit): Promise<boolean> {
  if (isNew && kind === 'event') return isEventThere(typed as EventInput);
  if (isNew && kind === 'todo') return isTodoThere(typed as TodoInput);
  return Promise.resolve(false);
}

/**
 * The app may have ended while something was being sent. What the server doesn't have is given back to its writer. While
 * nobody can tell, it waits.
 */
export async function settleCutOff(): Promise<void> {
  const account = accountSignal();
  for (const edit of await cutOffEdits()) {
    const found = await answered(() => isThere(edit)).catch(() => null);
    if (account.aborted) return;
    if (found) forgetEdit(edit);
    else if (found === false) refuseEdit(edit);
  }
}
