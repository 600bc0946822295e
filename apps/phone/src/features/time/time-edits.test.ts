import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { settle } from '@ruvo/client/testing/manual-clock';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { Automation } from '@ruvo/protocol/time/automations';
import type { CalendarEvent, CalendarSettings } from '@ruvo/protocol/time/calendar';
import type { Todo } from '@ruvo/protocol/time/todos';
import { beforeEach, expect, test, vi } from 'vitest';
import { toast } from '#/design/overlays/toast';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn } from '#/state/testing/phone';
import { patchAutomation } from './automation-edits';
import { createEvent, deleteEvent, updateEvent } from './event-edits';
import { setCalendarSettings } from './settings-edits';
import { eventOf } from './time-state';
import { dispatch, getTime, resetTime } from './time-store';
import { addTodo, reorderTodo, updateTodo } from './todo-edits';
import { refusedEdits } from './unsaved-edits';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

const { time } = ostrel;
const network = new UnluckyNetwork(1, false, () => new Response());
const refusal = (code = 'refused') => new OstrelApiError(409, code, 'The server says no.');

/** Answers when the test says so. */
function answers<T>() {
  const waiting: { resolve: (value: T) => void; reject: (error: unknown) => void }[] = [];
  // A promise runs its function at once, so a call is in the list as soon as it is made:
  // waiting[1] is the second call, whichever is settled first.
  const ask = () => new Promise<T>((resolve, reject) => waiting.push({ resolve, reject }));
  return { ask, waiting };
}

beforeEach(() => {
  liveOn(network);
  endAccount();
  resetTime();
  beginAccount();
  vi.restoreAllMocks();
  // The tests count the toasts, so those of the test before have to go.
  vi.mocked(toast).mockClear();
});

const shownTitle = (id: string) => eventOf(getTime(), id)?.title;

test('what is changed while it is being created waits for that, and its screen follows', async () => {
  const creation = answers<CalendarEvent>();
  vi.spyOn(time, 'createEvent').mockImplementation(creation.ask);
  // The function reads lunch, which is declared below it. That works because it runs only once
  // updateEvent is called, when lunch has its value.
  const update = vi
    .spyOn(time, 'updateEvent')
    .mockImplementation(async (id, patch) => ({ ...lunch, id, ...patch }) as CalendarEvent);
  const lunch = {
    id: 'server',
    title: 'Lunch',
    start: '2030-01-01T12:00:00Z',
    end: '2030-01-01T13:00:00Z',
  } as CalendarEvent;

  const created = createEvent({ title: 'Lunch', start: lunch.start, end: lunch.end });
  // The draft is in the store as soon as createEvent returns, before any answer, and is the only
  // event there.
  const [draft] = [...getTime().events.values()] as [CalendarEvent];
  const renamed = updateEvent(draft, { title: 'Late lunch' });
  expect(shownTitle(draft.id)).toBe('Late lunch');
  await settle();
  // The server doesn't know the id of the draft, so the new title has to wait for the id that the
  // creation brings.
  expect(update).not.toHaveBeenCalled();

  creation.waiting[0]?.resolve(lunch);
  expect(await created).toBe(lunch);
  // The answer says Lunch, but the later title lies over it. The id of the draft still finds the
  // event, so a screen that was opened with it keeps working.
  expect(shownTitle(draft.id)).toBe('Late lunch');
  await renamed;
  // The change goes to the id from the server. The test gave no scope, so "this" is what is sent
  // without one.
  expect(update).toHaveBeenCalledWith('server', { title: 'Late lunch' }, 'this');
  expect([...getTime().events.keys()]).toEqual(['server']);
});

/**
 * Puts an event into the store without a request, as if it had been loaded. Without a title, the
 * id serves as one.
 */
const held = (id: string, title = id) => {
  const row = { id, title, start: '2030-01-01T12:00:00Z', end: '2030-01-01T13:00:00Z' } as CalendarEvent;
  dispatch({ t: 'event.upsert', row });
  return row;
};

test('a refused change is undone and kept as it was written; the next one stands', async () => {
  const event = held('a', 'Lunch');
  const update = answers<CalendarEvent>();
  vi.spyOn(time, 'updateEvent').mockImplementation(update.ask);
  const changes = [updateEvent(event, { title: 'Too long' }), updateEvent(event, { location: 'Café' })];
  expect(eventOf(getTime(), 'a')).toMatchObject({ title: 'Too long', location: 'Café' });

  update.waiting[0]?.reject(refusal());
  await settle();
  // Only the refused title falls back to Lunch. The location belongs to the second change, which
  // has no answer yet, and stays.
  expect(eventOf(getTime(), 'a')).toMatchObject({ title: 'Lunch', location: 'Café' });
  expect(toast).toHaveBeenCalledExactlyOnceWith('The server says no.', 'alert-circle');
  update.waiting[1]?.reject(refusal('needs_access'));
  expect(await Promise.all(changes)).toEqual([null, null]);
  // This code gets words of its own in place of those of the server.
  expect(toast).toHaveBeenLastCalledWith('Allow Ruvo to edit this calendar in Connections', 'alert-circle');
  // With both changes refused, the very object that was put in is back, not a copy that looks like
  // it.
  expect(eventOf(getTime(), 'a')).toBe(event);
  // Two refusals for one event make one entry, which holds the title of the first and the location
  // of the second.
  expect(refusedEdits()).toMatchObject([
    { id: 'a', isNew: false, typed: { title: 'Too long', location: 'Café' } },
  ]);
});

test.each([
  [
    'changed',
    (event: CalendarEvent) => updateEvent(event, { title: 'Dinner' }),
    { title: 'Dinner', end: 'later' },
  ],
  ['deleted', (event: CalendarEvent) => deleteEvent(event), undefined],
])('a new event that was %s before it was refused', async (_, next, typed) => {
  const create = answers<CalendarEvent>();
  vi.spyOn(time, 'createEvent').mockImplementation(create.ask);
  const created = createEvent({ title: 'Lunch', end: 'later' });
  const [draft] = [...getTime().events.values()] as [CalendarEvent];
  // This happens while the creation is still open, so the change or the deletion hangs on a
  // creation that is refused next.
  const changed = next(draft);
  create.waiting[0]?.reject(refusal());
  expect(await created).toBeNull();
  await changed;
  expect(getTime().events.size).toBe(0);
  const kept = refusedEdits().find(({ id }) => id === draft.id);
  // What is kept joins both writes: the title Dinner from the change and the end from the
  // creation. After a deletion nothing is kept, so nothing is found here.
  expect(kept?.typed).toEqual(typed);
  // One toast for the creation and its change together, and none for an event that its writer had
  // already deleted.
  expect(toast).toHaveBeenCalledTimes(typed ? 1 : 0);
});

const lost = () => Promise.reject(new TypeError('Network request failed'));

test('what arrived without an answer is not sent again; what never arrived is, once the server can be reached', async () => {
  const bread = { id: 'bread', title: 'Bread' } as Todo;
  const create = vi.spyOn(time, 'createTodo').mockImplementation(lost);
  const list = vi.spyOn(time, 'todos').mockImplementation(lost);
  const added = addTodo({ title: 'Bread' });
  await network.clock.advance(60_000);
  expect([...getTime().todos.values()]).toMatchObject([{ title: 'Bread', syncState: 'pending' }]);

  // A list without Bread shows that it never arrived, so it is sent a second time. That answer is
  // lost as well.
  list.mockResolvedValueOnce([]).mockResolvedValueOnce([]);
  await network.clock.advance(10_000);
  expect(create).toHaveBeenCalledTimes(2);
  // Now the list holds Bread. Its row becomes the result of addTodo, and the count of calls stays
  // at two.
  list.mockResolvedValue([bread]);
  await network.clock.advance(10_000);
  expect(await added).toBe(bread);
  expect(create).toHaveBeenCalledTimes(2);
  expect(toast).not.toHaveBeenCalled();
});

test('of two that are alike, each is created', async () => {
  const [one, two] = ['one', 'two'].map((id) => ({ id, title: 'Milk' }) as Todo) as [Todo, Todo];
  const create = vi.spyOn(time, 'createTodo').mockResolvedValueOnce(one).mockImplementationOnce(lost);
  create.mockResolvedValueOnce(two);
  vi.spyOn(time, 'todos').mockResolvedValue([one]);
  expect(await Promise.all([addTodo({ title: 'Milk' }), addTodo({ title: 'Milk' })])).toEqual([one, two]);
});

const gone = () => Promise.reject(new OstrelApiError(404, 'not_found', 'Gone.'));

test('a lost answer to a change of a whole row is found by another id', async () => {
  const event = held('row~monday', 'Lunch');
  const rest = { ...event, id: 'rest~monday', title: 'Dinner' };
  const update = vi.spyOn(time, 'updateEvent').mockImplementation(lost);
  vi.spyOn(time, 'event').mockImplementation(gone);
  // The old id is answered with 404, so the change is looked for among the events of that time.
  // One with the wanted title counts as the answer: the update isn't sent again, and the old id
  // leads to the new row.
  vi.spyOn(time, 'events').mockResolvedValue({ events: [rest] });
  expect(await updateEvent(event, { title: 'Dinner' }, 'following')).toEqual(rest);
  expect([update.mock.calls.length, shownTitle(event.id)]).toEqual([1, 'Dinner']);
  expect(toast).not.toHaveBeenCalled();
});

test('what the event doesn’t show is sent again, because nobody can see whether it arrived', async () => {
  const event = held('d');
  const withCall = { ...event, conferenceUrl: 'https://meet.test' };
  const update = vi.spyOn(time, 'updateEvent').mockImplementationOnce(lost).mockResolvedValue(withCall);
  // The event read back has no field for addVideo, so it looks the same whether or not the change
  // arrived.
  vi.spyOn(time, 'event').mockResolvedValue(event);
  expect(await updateEvent(event, { addVideo: true })).toEqual(withCall);
  expect(update).toHaveBeenCalledTimes(2);
});

test('a change that somebody else may have replaced is given back to its writer', async () => {
  const event = held('b', 'Lunch');
  vi.spyOn(time, 'updateEvent').mockImplementation(lost);
  // Brunch is neither the title from before, Lunch, nor the wanted one, Dinner, so somebody else
  // wrote after or instead of this change. Sending it again could overwrite theirs.
  vi.spyOn(time, 'event').mockResolvedValue({ ...event, title: 'Brunch' });
  expect(await updateEvent(event, { title: 'Dinner' })).toBeNull();
  expect(toast).toHaveBeenCalledWith('This was changed elsewhere. Look at it again.', 'alert-circle');
});

test('settings are saved one after another', async () => {
  const save = answers<CalendarSettings>();
  vi.spyOn(time, 'updateSettings').mockImplementation(save.ask);
  const { settings } = getTime();
  const changes = [setCalendarSettings({ weekStart: 1 }), setCalendarSettings({ showDeclined: true })];
  save.waiting[0]?.reject(refusal());
  await settle();
  // The refused weekStart is back at 0, while showDeclined is still on its way and keeps showing.
  expect(getTime().settings).toMatchObject({ weekStart: 0, showDeclined: true });
  save.waiting[1]?.resolve({ ...settings, showDeclined: true });
  expect(await Promise.all(changes)).toEqual([false, true]);

  // An answer that holds only what was changed says nothing of the next change.
  const more = [setCalendarSettings({ weekStart: 6 }), setCalendarSettings({ showDeclined: false })];
  // The calls are counted on from above, so 2 and 3 are those of this second pair.
  save.waiting[2]?.resolve({ weekStart: 6 } as CalendarSettings);
  await settle();
  save.waiting[3]?.reject(refusal());
  expect(await Promise.all(more)).toEqual([true, false]);
  // The refused change falls back to what the server last confirmed: showDeclined is true from the
  // first pair, and weekStart is 6 from the answer just before.
  expect(getTime().settings).toMatchObject({ weekStart: 6, showDeclined: true });
});

test('an automation that took its new name and refused to pause has that name', async () => {
  const news = { id: 'news', name: 'News', state: 'active', action: {} } as Automation;
  dispatch({ t: 'automation.upsert', row: news });
  vi.spyOn(time, 'updateAutomation').mockResolvedValue({ ...news, name: 'Birds' });
  vi.spyOn(time, 'pauseAutomation').mockRejectedValue(refusal());
  // The name and the pause go out as two calls, of which the first succeeds and the second is
  // refused. The whole counts as failed, yet undoing it must not take back the name that the
  // server has.
  const changed = patchAutomation(news, { name: 'Birds', state: 'paused' });
  expect(getTime().automations.get('news')).toMatchObject({ name: 'Birds', state: 'paused' });
  expect(await changed).toBeNull();
  expect(getTime().automations.get('news')).toEqual({ ...news, name: 'Birds' });
});

test('todos with the same key can still change places, next to one that is new', async () => {
  const rows = ['a', 'b'].map((id) => ({ id, title: id, sortKey: 'i' }) as Todo) as [Todo, Todo];
  for (const row of rows) dispatch({ t: 'todo.upsert', row });
  const create = answers<Todo>();
  vi.spyOn(time, 'createTodo').mockImplementation(create.ask);
  const reorder = vi.spyOn(time, 'reorderTodo').mockResolvedValue(undefined);
  void addTodo({ title: 'new' });
  const draft = [...getTime().todos.values()].find(({ title }) => title === 'new') as Todo;
  expect(draft.sortKey).toBe('9');
  // Both neighbours are given the key "i", so there is no key between them, and the place can only
  // be told by the ids of the neighbours.
  const moved = reorderTodo(rows[0], rows[1], { ...draft, sortKey: 'i' });
  await settle();
  // One neighbour is still a draft. The move waits for its id, since the server couldn't find the
  // one that the phone made up.
  expect(reorder).not.toHaveBeenCalled();
  create.waiting[0]?.resolve({ ...draft, id: 'server' });
  await moved;
  expect(reorder).toHaveBeenCalledWith('a', { after: 'b', before: 'server' });
  expect(getTime().todos.get('a')?.sortKey).toBe('i');
});

test('no answer reaches the next account', async () => {
  const todo = { id: 'a', title: 'a' } as Todo;
  dispatch({ t: 'todo.upsert', row: todo });
  const update = answers<Todo>();
  vi.spyOn(time, 'updateTodo').mockImplementation(update.ask);
  const changes = [updateTodo(todo, { title: 'b' }), updateTodo(todo, { title: 'c' })];
  endAccount();
  resetTime();
  beginAccount();
  update.waiting[0]?.resolve({ ...todo, title: 'b' });
  expect(await Promise.all(changes)).toEqual([null, null]);
  // The late answer puts nothing into the store of the new account, and the second change, which
  // was waiting behind the first, was never sent.
  expect([getTime().todos.size, update.waiting.length]).toEqual([0, 1]);
});
