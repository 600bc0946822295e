// Reads one line, such as "Dinner with Sam Fri 7pm", and makes a todo or an event of it.

import { dayKey } from '@ruvo/client/time/days';
import type { QuickParseResult } from '@ruvo/client/time/time-api';
import type { TodoInput } from '@ruvo/protocol/time/todo-bodies';
import { toast } from '#/design/overlays/toast';
import { deviceZone } from '#/features/time/device-zone';
import { getTime } from '#/features/time/time-store';
import { addTodo } from '#/features/time/todo-edits';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { getCalendar, setCalendar } from './calendar-state';
import { getOpenEvent, openEvent } from './event/open-event';
import { eventFrom } from './new-event';
import { shownDay } from './shown-day';
import { withoutSent } from './without-sent';

export async function submitQuick(): Promise<void> {
  const account = accountSignal();
  const { quickText, isParsing } = getCalendar();
  const text = quickText.trim();
  if (!text || isParsing) return;
  setCalendar({ isParsing: true });
  const now = new Date(clock.now()).toISOString();
  const found: QuickParseResult | null = await ostrel.time.parse(text, deviceZone(), now).catch(() => null);
  if (account.aborted) return;
  setCalendar({ isParsing: false });
  const { todo, event } = found ?? {};
  const isTodo = found?.kind === 'todo' && todo !== undefined;
  // Whoever is writing an event by now sends the line once more.
  if (!isTodo && getOpenEvent().target) return;
  setCalendar({ quickText: withoutSent(getCalendar().quickText, quickText) });
  if (isTodo) return addQuickTodo(todo, text);
  const { defaultDurationMin } = getTime().settings;
  openEvent(eventFrom(text, event, { day: shownDay(), defaultMin: defaultDurationMin }));
}

/** If the server refuses it, its line comes back, before what has been written since then. */
async function addQuickTodo(todo: TodoInput, line: string) {
  const account = accountSignal();
  const plannedFor = todo.plannedFor ?? (todo.dueDate ? undefined : dayKey(clock.now()));
  if (await addTodo({ ...todo, plannedFor }, true)) toast('Added to Today');
  else if (!account.aborted) setCalendar({ quickText: `${line} ${getCalendar().quickText}`.trim() });
}
