/*
 * Runs submitQuick against a faked server and a clock that moves only when a test advances it.
 * Each test begins an account, sets what the parser answers, writes the draft and submits it. What
 * is checked is where the line ends up: in the event form, back in the draft or in a toast.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { addDays, dayKey } from '@ruvo/client/time/days';
import type { Todo } from '@ruvo/protocol/time/todos';
import { expect, test, vi } from 'vitest';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { draftText, writeDraft } from '#/state/outbox/drafts';
import { givenBackChanges } from '#/state/records/kept-changes';
import { liveOn } from '#/state/testing/phone';
import { getCalendar } from './calendar-state';
import { getOpenEvent, resetOpenEvent } from './event/open-event';
import { QUICK_LINE, submitQuick } from './quick-add';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));
vi.mock('#/design/motion/useEachSecond', () => ({ useEachSecond: vi.fn() }));

const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);

test('a line that nobody reads opens the form, and the next one is read', async () => {
  beginAccount();
  // This promise never settles, so only the time limit of submitQuick can end the wait.
  vi.spyOn(ostrel.time, 'parse').mockReturnValue(new Promise(() => {}));
  writeDraft(QUICK_LINE, 'Dinner with Sam');
  // Not awaited: it can't finish before the clock is moved on, and that happens in the next step.
  void submitQuick();
  // Beyond the ten seconds that submitQuick waits.
  await network.clock.advance(15_000);
  expect(getOpenEvent().target).toMatchObject({ kind: 'new', title: 'Dinner with Sam' });
  expect([draftText(QUICK_LINE), getCalendar().isParsing]).toEqual(['', false]);
  // An event left open would make submitQuick stop before it opens another.
  resetOpenEvent();
});

test('of a todo that is refused, the line comes back as it was written; what was typed since stays', async () => {
  beginAccount();
  vi.spyOn(ostrel.time, 'parse').mockResolvedValue({ kind: 'todo', todo: { title: 'Milk' } });
  vi.spyOn(ostrel.time, 'todos').mockResolvedValue([]);
  vi.spyOn(ostrel.time, 'createTodo').mockRejectedValue(new OstrelApiError(400, 'refused', 'No.'));
  writeDraft(QUICK_LINE, 'Buy milk');
  const submitted = submitQuick();
  // submitQuick has taken 'Buy milk' before its first wait, so this counts as typed afterwards.
  writeDraft(QUICK_LINE, 'Buy milk and bread');
  await submitted;
  await network.clock.advance(1000);
  expect(draftText(QUICK_LINE)).toBe('and bread');
  expect(givenBackChanges()).toMatchObject([{ of: 'todos', wish: { title: 'Milk', line: 'Buy milk' } }]);
});

const tomorrow = dayKey(addDays(network.clock.now(), 1));

// In order: no day at all, which means today; a due day; a due moment, from which the day is
// taken; and a planned day too far off to be called tomorrow. The weekday in the last is left
// open.
test.each([
  [{}, 'Added to Today'],
  [{ dueDate: tomorrow }, 'Added for tomorrow'],
  [{ dueAt: new Date(addDays(network.clock.now(), 1)).toISOString() }, 'Added for tomorrow'],
  [{ plannedFor: '2099-05-07' }, verbatim(expect.stringMatching(/^Added for \w+, May 7$/) as string)],
])('a todo with %j is told of by its day', async (days, expected) => {
  beginAccount();
  const todo = { title: 'Milk', ...days };
  vi.spyOn(ostrel.time, 'parse').mockResolvedValue({ kind: 'todo', todo });
  vi.spyOn(ostrel.time, 'todos').mockResolvedValue([]);
  vi.spyOn(ostrel.time, 'createTodo').mockResolvedValue({ id: 'milk', sortKey: 'i', ...todo } as Todo);
  writeDraft(QUICK_LINE, 'Milk');
  await submitQuick();
  await network.clock.advance(1000);
  expect(toast).toHaveBeenLastCalledWith(expected);
});
