import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { Automation } from '@ruvo/protocol/time/automations';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import type { Todo } from '@ruvo/protocol/time/todos';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn } from '#/state/testing/phone';
import {
  loadAutomations,
  loadEvent,
  loadStatus,
  loadTodos,
  resetLoads,
  setView,
  timeLoadFailed,
} from './time-loads';
import { forgetNews, onTimeFrame } from './time-news';
import { dispatch, getTime, resetTime } from './time-store';
import { updateTodo } from './todo-edits';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

const { time } = ostrel;
const { clock } = new UnluckyNetwork(1, false, () => new Response());
const DAY_MS = 86_400_000;

const played = () => ({
  status: vi.spyOn(time, 'calendarStatus').mockResolvedValue({}),
  events: vi.spyOn(time, 'events').mockResolvedValue({ events: [] }),
  todos: vi.spyOn(time, 'todos').mockResolvedValue([]),
  lists: vi.spyOn(time, 'todoLists').mockResolvedValue([]),
  automation: vi.spyOn(time, 'automation').mockResolvedValue({ id: 'a' } as Automation),
});

beforeEach(() => {
  liveOn({ clock } as UnluckyNetwork);
  endAccount();
  forgetNews();
  resetLoads();
  resetTime();
  beginAccount();
  vi.restoreAllMocks();
});

test('a calendar asks for what it shows once, and again when something may have changed', async () => {
  const { events, status } = played();
  const now = clock.now();
  setView(now, now + DAY_MS);
  await clock.advance(0);
  // Seven days on either side are loaded too. From the first view, days -7 to 8 are there; this
  // one needs -6 to 9 and so asks again. Turning back needs nothing more.
  setView(now + DAY_MS, now + 2 * DAY_MS);
  setView(now, now + DAY_MS);
  await clock.advance(0);
  expect(events).toHaveBeenCalledTimes(2);

  for (let news = 0; news < 3; news++) {
    onTimeFrame('calendar.changed', {});
    await clock.advance(100);
  }
  expect([events.mock.calls.length, status.mock.calls.length]).toEqual([2, 0]);
  // The last of the three frames came 100 ms ago. Each one started the waits anew, so events are
  // due 250 ms from now and the status 800 ms from now.
  await clock.advance(900);
  // What comes next, and what is shown.
  expect([events.mock.calls.length, status.mock.calls.length]).toEqual([4, 1]);
});

test('a failure stays until the same has been loaded; some failures nobody misses', async () => {
  const { events, todos } = played();
  vi.spyOn(time, 'automations').mockRejectedValue(new Error('down'));
  vi.spyOn(time, 'event').mockRejectedValue(new Error('down'));
  await Promise.all([loadAutomations(), loadEvent('a')]);
  // These two loads name no area, so their failures aren't noted.
  expect(timeLoadFailed()).toBe(false);
  todos.mockRejectedValueOnce(new Error('down'));
  await loadTodos();
  setView(0, DAY_MS);
  await clock.advance(0);
  expect([events.mock.calls.length, timeLoadFailed()]).toEqual([1, true]);
  await loadTodos();
  expect(timeLoadFailed()).toBe(false);
});

test('what hangs is asked for again, whatever else is loaded next', async () => {
  const { events, status } = played();
  // This answer never comes. The window stays wanted until a run has its answer, so the run that
  // follows asks for it together with event "a".
  events.mockReturnValueOnce(new Promise(() => {}));
  setView(0, DAY_MS);
  await clock.advance(0);
  vi.spyOn(time, 'event').mockResolvedValue(undefined);
  void loadEvent('a');
  await clock.advance(20_000);
  expect(events).toHaveBeenCalledTimes(2);
  expect(getTime().loaded).toHaveLength(1);

  // Somebody waits for it.
  status.mockReturnValue(new Promise(() => {}));
  const loaded = vi.fn();
  void loadStatus().then(loaded);
  await clock.advance(60_000);
  // The caller isn't left hanging: its promise settles, and the failure shows elsewhere.
  expect([loaded.mock.calls.length, timeLoadFailed()]).toEqual([1, true]);
});

test('todos that were done today stay, also when only the open ones can be loaded', async () => {
  const { todos } = played();
  const [open, done] = [{ id: 'open' }, { id: 'done', doneAt: 'today' }] as [Todo, Todo];
  todos.mockImplementation(async (asked) => (asked?.view === 'all' ? [open] : [open, done]));
  await loadTodos();
  expect([...getTime().todos.keys()]).toEqual(['open', 'done']);
  todos.mockImplementation(async (asked) =>
    asked?.view === 'all' ? [open] : Promise.reject(new Error('down')),
  );
  await loadTodos();
  expect([...getTime().todos.keys()]).toEqual(['open', 'done']);
});

test('what was changed elsewhere while it was being changed here shows afterwards', async () => {
  const { todos } = played();
  const todo = { id: 'a', title: 'a', notes: null } as Todo;
  dispatch({ t: 'todo.upsert', row: todo });
  let answer = (_todo: Todo) => {};
  vi.spyOn(time, 'updateTodo').mockReturnValue(new Promise((resolve) => (answer = resolve)));
  void updateTodo(todo, { title: 'b' });
  todos.mockResolvedValue([{ ...todo, title: 'b', notes: 'from elsewhere' }]);
  onTimeFrame('todo.changed', {});
  await clock.advance(1000);
  // This answer still has no notes and comes after the list that had them. It must not be the last
  // word on the row.
  answer({ ...todo, title: 'b' });
  await clock.advance(1000);
  expect(getTime().todos.get('a')).toMatchObject({ title: 'b', notes: 'from elsewhere' });
});

test('an event that the server doesn’t know is gone, and one that can’t be asked for isn’t', async () => {
  dispatch({ t: 'event.upsert', row: { id: 'a', title: 'a' } as CalendarEvent });
  const event = vi.spyOn(time, 'event').mockRejectedValue(new Error('down'));
  // Any failure but a 404 says nothing about the event, so it stays and the load reports false.
  expect([await loadEvent('a'), getTime().events.size]).toEqual([false, 1]);
  event.mockResolvedValue(undefined);
  expect([await loadEvent('a'), getTime().events.size]).toEqual([true, 0]);
});

test('a deleted automation goes at once; any other change is asked for', async () => {
  const { automation } = played();
  onTimeFrame('automation.run', { id: 'a' });
  await clock.advance(1000);
  expect([automation.mock.calls.length, getTime().automations.size]).toEqual([1, 1]);
  onTimeFrame('automation.changed', { id: 'a', deleted: true });
  // No time passes between the frame and this check: a deletion is carried out without the wait or
  // a request.
  expect(getTime().automations.size).toBe(0);
});
