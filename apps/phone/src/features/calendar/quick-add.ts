// Reads one line, such as "Dinner with Sam Fri 7pm", and makes a todo or an event of it.

import { dayKey } from '@ruvo/client/time/days';
import type { QuickParseResult } from '@ruvo/client/time/time-api';
import type { TodoInput } from '@ruvo/protocol/time/todo-bodies';
import { toast } from '#/design/overlays/toast';
import { getStatus } from '#/features/time/calendar-status';
import { deviceZone } from '#/features/time/device-zone';
import { tellFailure } from '#/features/time/tell-failure';
import { addTodo } from '#/features/time/todos';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { draftText, writeDraft } from '#/state/outbox/drafts';
import { getCalendar, setCalendar } from './calendar-state';
import { getOpenEvent, openEvent } from './event/open-event';
import { eventFrom } from './new-event';
import { shownDay } from './shown-day';
import { withoutSent } from './without-sent';

/** The draft of the line. */
export const QUICK_LINE = 'calendar.quick';

export async function submitQuick(): Promise<void> {
  const account = accountSignal();
  const written = draftText(QUICK_LINE);
  const text = written.trim();
  if (!text || getCalendar().isParsing) return;
  setCalendar({ isParsing: true });
  const now = new Date(clock.now()).toISOString();
  const found: QuickParseResult | null = await ostrel.time.parse(text, deviceZone(), now).catch(() => null);
  if (account.aborted) return;
  setCalendar({ isParsing: false });
  const { todo, event } = found ?? {};
  const isTodo = found?.kind === 'todo' && todo !== undefined;
  // Whoever is writing an event by now sends the line once more.
  if (!isTodo && getOpenEvent().target) return;
  const { defaultDurationMin } = getStatus().settings;
  if (isTodo) addQuickTodo(todo, text);
  else openEvent(eventFrom(text, event, { day: shownDay(), defaultMin: defaultDurationMin }));
  writeDraft(QUICK_LINE, withoutSent(draftText(QUICK_LINE), written));
}

function addQuickTodo(todo: TodoInput, line: string) {
  const plannedFor = todo.plannedFor ?? (todo.dueDate ? undefined : dayKey(clock.now()));
  addTodo({ ...todo, plannedFor, line }).then(() => toast('Added to Today'), tellFailure);
}
