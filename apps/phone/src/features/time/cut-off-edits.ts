import type { RecurScope } from '@ruvo/protocol/time/calendar';
import type { EventPatch, RsvpBody } from '@ruvo/protocol/time/calendar-bodies';
import type { TodoInput, TodoPatch } from '@ruvo/protocol/time/todo-bodies';
import { newestWins, type RunSignal } from '#/state/account/newest-wins';
import { answered } from '#/state/connection/answered';
import { deleteEvent, findSavedEvent, rsvp, updateEvent } from './event-edits';
import { loadEvent, timeLoadFailed } from './time-loads';
import { eventOf, todoOf } from './time-state';
import { getTime } from './time-store';
import { addTodo, deleteTodo, findSavedTodo, updateTodo } from './todo-edits';
import { cutOffEdits, forgetEdit, refuseEdit, renameEdits, type UnsavedEdit } from './unsaved-edits';

/**
 * The app may have ended while something was being sent. Todos are added, and what somebody only pressed is done, once
 * more; anything else that was written goes back to its writer. While nobody can tell what the server has, it waits.
 */
export const settleCutOff = newestWins(async (signal) => {
  for (const edit of (await cutOffEdits()).filter(({ isNew }) => isNew)) {
    if (signal.aborted) return;
    await settle(edit, signal);
  }
  const edits = await cutOffEdits();
  const newIds = new Set(edits.filter(({ isNew }) => isNew).map(({ id }) => id));
  // What was done to a new row waits until that is found, and goes by its id then.
  for (const edit of edits.filter(({ id }) => !newIds.has(id))) {
    if (signal.aborted) return;
    await (edit.isDeed ? doAgain(edit, signal) : settle(edit, signal));
  }
});

async function settle(edit: UnsavedEdit, signal: RunSignal) {
  const { kind, id, isNew, typed } = edit;
  const isUnwanted = (await cutOffEdits()).some((one) => one.id === id && 'removed' in one.typed);
  const find = kind === 'event' ? findSavedEvent : findSavedTodo;
  const found = await answered(() => find(edit)).catch(() => null);
  if (signal.aborted || found === null) return;
  if (found !== undefined || isUnwanted) {
    forgetEdit(edit);
    if (found) renameEdits(id, found);
    return;
  }
  // The form of an event may still have been open. The line of a todo was sent.
  if (kind !== 'todo' || !isNew) return refuseEdit(edit);
  const added = addTodo(typed as TodoInput);
  forgetEdit(edit);
  const todo = await added;
  if (todo) renameEdits(id, todo.id);
}

type EventDeed = EventPatch & { response?: RsvpBody['response']; removed?: RecurScope };

async function doAgain(edit: UnsavedEdit, signal: RunSignal) {
  const { kind, id } = edit;
  const { removed, response, scope, ...patch } = edit.typed as EventDeed;
  const isKnown = kind === 'event' ? await loadEvent(id) : !timeLoadFailed();
  if (signal.aborted) return;
  const [event, todo] = [eventOf(getTime(), id), todoOf(getTime(), id)];
  if (event && removed) void deleteEvent(event, removed);
  else if (event && response) void rsvp(event, response);
  else if (event) void updateEvent(event, patch, scope, true);
  if (todo) void (removed ? deleteTodo(todo) : updateTodo(todo, edit.typed as TodoPatch));
  if (event || todo || isKnown) forgetEdit(edit);
}
