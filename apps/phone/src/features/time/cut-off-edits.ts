import { accountSignal } from '#/state/account/account-signal';
import { answered } from '#/state/connection/answered';
import { findSavedEvent } from './event-edits';
import { findSavedTodo } from './todo-edits';
import { cutOffEdits, forgetEdit, refuseEdit, renameEdits } from './unsaved-edits';

/**
 * The app may have ended while something was being sent. What the server doesn't have is given back to its writer. While
 * nobody can tell, it waits.
 */
export async function settleCutOff(): Promise<void> {
  const account = accountSignal();
  // What was written for a new row goes by the id that it had here, until the row itself is found.
  for (const isNew of [true, false]) {
    for (const edit of (await cutOffEdits()).filter((one) => one.isNew === isNew)) {
      const find = edit.kind === 'event' ? findSavedEvent : findSavedTodo;
      const found = await answered(() => find(edit)).catch(() => null);
      if (account.aborted) return;
      if (found === null) continue;
      if (found === undefined) refuseEdit(edit);
      else {
        forgetEdit(edit);
        renameEdits(edit.id, found);
      }
    }
  }
}
