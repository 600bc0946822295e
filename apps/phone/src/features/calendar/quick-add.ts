// Reads one line, such as "Dinner with Sam Fri 7pm", and makes a todo or an event of it.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { dayKey, daysBetween, fromDayKey } from '@ruvo/client/time/days';
import type { QuickParseResult } from '@ruvo/client/time/time-api';
import { fmtShortDay } from '@ruvo/client/time/time-formats';
import type { TodoInput } from '@ruvo/protocol/time/todo-bodies';
import { toast } from '#/design/overlays/toast';
import { verbatim, type Words } from '#/design/text/verbatim';
import { getStatus } from '#/features/time/calendar-status';
import { deviceZone } from '#/features/time/device-zone';
import { tellFailure } from '#/features/time/tell-failure';
import { addTodo } from '#/features/time/todos';
import { trf } from '#/i18n/lookup';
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

/** After that, people are faster with the form. */
const PATIENCE_MS = 10_000;

export async function submitQuick(): Promise<void> {
  // Taken before the wait, so that the answer is dropped if this account has ended meanwhile.
  const account = accountSignal();
  // Kept untrimmed beside the trimmed text, because withoutSent compares it with the draft as it
  // stands later.
  const written = draftText(QUICK_LINE);
  const text = written.trim();
  if (!text || getCalendar().isParsing) return;
  setCalendar({ isParsing: true });
  const now = new Date(clock.now()).toISOString();
  const read = () => ostrel.time.parse(text, deviceZone(), now);
  // A failure and a wait of more than ten seconds both become null. The line then opens the form
  // with its whole text as the title.
  const found: QuickParseResult | null = await withTimeLimit(clock, PATIENCE_MS, read).catch(() => null);
  if (account.aborted) return;
  setCalendar({ isParsing: false });
  const { todo, event } = found ?? {};
  const isTodo = found?.kind === 'todo' && todo !== undefined;
  // Whoever is writing an event by now sends the line once more.
  if (!isTodo && getOpenEvent().target) return;
  const { defaultDurationMin } = getStatus().settings;
  if (isTodo) addQuickTodo(todo, text);
  else openEvent(eventFrom(text, event, { day: shownDay(), defaultMin: defaultDurationMin }));
  // The draft is read again, since more may have been typed during the wait: of 'Buy milk and
  // bread', sent as 'Buy milk', 'and bread' stays.
  writeDraft(QUICK_LINE, withoutSent(draftText(QUICK_LINE), written));
}

function addQuickTodo(todo: TodoInput, line: string) {
  const dueDay = todo.dueDate ?? (todo.dueAt ? dayKey(Date.parse(todo.dueAt)) : undefined);
  const plannedFor = todo.plannedFor ?? (dueDay ? undefined : dayKey(clock.now()));
  const day = fromDayKey(plannedFor ?? dueDay ?? '');
  addTodo({ ...todo, plannedFor, line }).then(() => toast(addedFor(day)), tellFailure);
}

/** What isn't for today can't be seen yet. */
function addedFor(day: number): Words {
  // Whole days from today: 0 is today, 1 tomorrow. Days gone by are below 1, and count as today
  // too.
  const days = daysBetween(clock.now(), day);
  if (days < 1) return 'Added to Today';
  return days === 1 ? 'Added for tomorrow' : verbatim(trf('Added for {day}', { day: fmtShortDay(day) }));
}
