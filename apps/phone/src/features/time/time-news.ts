// The server tells what has changed, and not how. It does so in bursts, so the phone waits a moment before it asks.

import type { Cancel } from '@ruvo/client/clock';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { loadAutomation, loadSoon, loadStatus, loadTodos, loadView } from './time-loads';
import { dispatch, getTime } from './time-store';

const waiting = new Map<string, Cancel>();

/** Runs once, this long after the last call for the same thing. */
function later(what: string, ms: number, run: () => unknown) {
  waiting.get(what)?.();
  const cancel = clock.after(ms, () => {
    waiting.delete(what);
    run();
  });
  waiting.set(what, cancel);
}

export const reloadStatusSoon = () => later('status', 900, loadStatus);
export const reloadTodosSoon = () => later('todos', 350, loadTodos);
export function reloadEventsSoon() {
  dispatch({ t: 'outdated' });
  later('events', 350, () => Promise.all([loadSoon(), loadView()]));
}
export const reloadAutomationSoon = (id: string) => later(`auto:${id}`, 250, () => loadAutomation(id));

export function onTimeFrame(kind: string, body: unknown) {
  const { id, deleted } = recordOf(body);
  switch (kind) {
    case 'calendar.changed':
      reloadStatusSoon();
      reloadEventsSoon();
      return;
    case 'todo.changed':
      reloadTodosSoon();
      return;
    case 'automation.changed':
    case 'automation.run':
      if (isText(id) && deleted === true) dispatch({ t: 'automation.remove', id });
      else if (isText(id)) reloadAutomationSoon(id);
      // Its planned runs stand in the calendar.
      if (kind === 'automation.changed' && getTime().settings.showAiLayer) reloadEventsSoon();
  }
}

/** The account has ended. */
export function forgetNews() {
  for (const cancel of waiting.values()) cancel();
  waiting.clear();
}
