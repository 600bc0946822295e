import '#/state/testing/mock-phone';
import { nonsense, OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { Todo } from '@ruvo/protocol/time/todos';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { markOffline, markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { endSending, givenBackChanges } from '#/state/records/kept-changes';
import { clearTrustData } from '#/state/storage/trust-stores';
import { liveOn } from '#/state/testing/phone';
import { addTodo, reorderTodo, todos, updateTodo } from './todos';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

const { time } = ostrel;
const network = new UnluckyNetwork(1, false, () => new Response('{}'));
/**
 * Unless told otherwise, all have the same sort key, and their id for a title.
 */
const todo = (id: string, more: Partial<Todo> = {}) => ({ id, title: id, sortKey: 'i', ...more }) as Todo;

// Spies sit on a shared object and go first. The account ends before the rows are emptied and
// begins after that, so no row of an earlier test is left.
beforeEach(async () => {
  vi.restoreAllMocks();
  liveOn(network);
  endAccount();
  todos.reset();
  void clearTrustData();
  beginAccount();
  await network.clock.advance(1000);
});

test('todos that were done today stay, also when only the open ones can be loaded', async () => {
  const [open, done] = [todo('open'), todo('done', { doneAt: 'today' })];
  const answer = vi.spyOn(time, 'todos');
  // A load asks for 'all' and for 'today'. Of the second it keeps only what is done, so 'open'
  // comes from the first.
  answer.mockImplementation(async (asked) => (asked?.view === 'all' ? [open] : [open, done]));
  await todos.reload();
  expect([...todos.get().rows.keys()].sort()).toEqual(['done', 'open']);
  // Now the open ones can be read and are none, while 'today' fails. So 'open' goes, but a missing
  // answer says nothing of 'done'.
  answer.mockImplementation(async (asked) =>
    asked?.view === 'all' ? [] : Promise.reject(new TypeError('Network request failed')),
  );
  await todos.reload();
  expect([...todos.get().rows.keys()]).toEqual(['done']);
});

test('many that were ticked offline are looked up together, and wait while the server is busy', async () => {
  const rows = Array.from({ length: 30 }, (_, index) => todo(`${index}`));
  const list = vi.spyOn(time, 'todos').mockResolvedValue(rows);
  await todos.reload();
  markOffline();
  const lost = new TypeError('Network request failed');
  const probe = vi.spyOn(network, 'http').mockRejectedValue(lost);
  list.mockRejectedValueOnce(lost);
  const busy = new OstrelApiError(429, 'rate_limited', 'Too much.', { retryAfterMs: 20_000 });
  const update = vi.spyOn(time, 'updateTodo').mockRejectedValue(busy);
  const ticked = Promise.all(rows.map((row) => updateTodo(row, { done: true })));
  await network.clock.advance(60_000);
  probe.mockRestore();
  // Forgets only the calls counted so far; the list goes on answering.
  list.mockClear();
  markOnline();
  await network.clock.advance(10_000);
  // Two lists, 'all' and 'done', serve all 30 rows. Each was sent once, as the server asked for 20
  // seconds and only 10 have passed.
  expect([list.mock.calls.length, update.mock.calls.length]).toEqual([2, 30]);
  // Meanwhile they are still shown as done, and as waiting.
  expect([...todos.get().rows.values()].every(({ doneAt, syncState }) => doneAt && syncState)).toBe(true);
  update.mockResolvedValue(undefined);
  await network.clock.advance(20_000);
  expect(await ticked).toHaveLength(30);
});

test('what alone never gets through comes back after three tries', async () => {
  const milk = todo('milk');
  vi.spyOn(time, 'todos').mockResolvedValue([milk]);
  await todos.reload();
  const update = vi.spyOn(time, 'updateTodo').mockRejectedValue(nonsense());
  // Caught at once, as it is refused while the clock is moved, before anybody awaits it.
  const ticked = updateTodo(milk, { done: true }).catch(String);
  await network.clock.advance(14_000);
  // After 14 seconds it has been tried twice and still waits; the third try, within the next two,
  // is the last.
  expect([update.mock.calls.length, todos.find('milk')?.syncState]).toEqual([2, 'pending']);
  await network.clock.advance(2000);
  // The row is as it was before: neither done nor pending.
  expect([update.mock.calls.length, todos.find('milk')]).toEqual([3, milk]);
  expect(await ticked).toMatch('Something went wrong');
});

test('what was ticked without an answer and opened again elsewhere stays open', async () => {
  let rent = todo('rent', { updatedAt: '2030-01-01T09:00:00Z' });
  vi.spyOn(time, 'todos').mockImplementation(async () => [rent]);
  await todos.reload();
  const update = vi.spyOn(time, 'updateTodo').mockImplementation(async () => {
    // The server's row is newer than the one that was ticked, yet not done. Sending the tick again
    // would undo what somebody did since.
    rent = { ...rent, updatedAt: '2030-01-01T09:30:00Z' };
    throw new TypeError('Network request failed');
  });
  const ticked = updateTodo(rent, { done: true }).catch(String);
  await network.clock.advance(30_000);
  expect(await ticked).toMatch('changed elsewhere');
  expect([update.mock.calls.length, todos.find('rent')?.doneAt]).toEqual([1, undefined]);
});

test('a new title replaces none that was written elsewhere before this phone heard of it', async () => {
  const busy = new OstrelApiError(503, 'busy', 'Later.');
  const list = vi.spyOn(time, 'todos').mockResolvedValue([todo('milk')]);
  const update = vi.spyOn(time, 'updateTodo').mockResolvedValue(undefined);
  // The phone now knows the title 'milk', on which the new one is based.
  await todos.reload();
  // News may have been missed, and nobody answers.
  list
    .mockRejectedValueOnce(busy)
    .mockRejectedValueOnce(busy)
    .mockResolvedValue([todo('milk', { title: 'oat milk' })]);
  await todos.reload();
  // The lookup before sending finds 'oat milk' where 'milk' was expected, so 'two milks' is never
  // sent.
  const renamed = updateTodo(todo('milk'), { title: 'two milks' }).catch(String);
  await network.clock.advance(10_000);
  expect(await renamed).toMatch('changed elsewhere');
  expect(update).not.toHaveBeenCalled();
});

test('who goes on writing a title that was changed elsewhere replaces that by neither of theirs', async () => {
  let milk = todo('milk');
  vi.spyOn(time, 'todos').mockImplementation(async () => [milk]);
  await todos.reload();
  const busy = new OstrelApiError(429, 'rate_limited', 'Too much.', { retryAfterMs: 20_000 });
  const update = vi.spyOn(time, 'updateTodo').mockRejectedValue(busy);
  // Read anew for each change, so that each starts from what the screen shows by then, earlier
  // changes included.
  const shown = () => todos.find('milk') as Todo;
  const outcomes = [updateTodo(shown(), { done: true }), updateTodo(shown(), { title: 'milks' })];
  // Changed elsewhere while the server still refuses for 20 seconds.
  milk = todo('milk', { title: 'oat milk' });
  await network.clock.advance(25_000);
  outcomes.push(updateTodo(shown(), { title: 'two milks' }));
  const over = Promise.allSettled(outcomes);
  update.mockResolvedValue(undefined);
  await network.clock.advance(60_000);
  expect((await over).map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'rejected']);
  // Looks at the refused calls as well: none of them carried a title.
  expect(update.mock.calls.some(([, { title }]) => title)).toBe(false);
});

test('of two that are alike, each is created, also when an answer is lost', async () => {
  const [one, two] = [todo('one', { title: 'Milk' }), todo('two', { title: 'Milk' })];
  const list = vi.spyOn(time, 'todos').mockResolvedValue([]);
  await todos.reload();
  const create = vi.spyOn(time, 'createTodo').mockResolvedValueOnce(one);
  create.mockRejectedValueOnce(new TypeError('Network request failed'));
  const added = [addTodo({ title: 'Milk' }), addTodo({ title: 'Milk' })];
  list.mockResolvedValue([one, two]);
  await network.clock.advance(10_000);
  // Both rows fit the second draft by title. It has to get 'two', since 'one' already belongs to
  // the first.
  expect(await Promise.all(added)).toEqual([one, two]);
});

test('of two that are alike, one that never arrived comes back to its writer, also after another start', async () => {
  const server: Todo[] = [];
  vi.spyOn(time, 'todos').mockImplementation(async () => [...server]);
  await todos.reload();
  // Stands for a request that is never answered. Only the first call gets through, by the
  // implementation that follows.
  const create = vi.spyOn(time, 'createTodo').mockReturnValue(new Promise(() => {}));
  create.mockImplementationOnce(async () => {
    server.push(todo('one', { title: 'Milk' }));
    return server[0] as Todo;
  });
  for (let count = 0; count < 2; count++) addTodo({ title: 'Milk' }).catch(() => {});
  await network.clock.advance(3000);
  endAccount();
  todos.reset();
  endSending();
  beginAccount();
  void todos.start();
  await network.clock.advance(200_000);
  // The server has one 'Milk', which accounts for one of the two. The other is given back once,
  // with what was typed.
  expect(givenBackChanges().map(({ wish }) => wish)).toEqual([{ title: 'Milk' }]);
});

test('an answer that nobody can read neither makes a todo nor says that one is gone', async () => {
  const milk = todo('one', { title: 'Milk' });
  const list = vi.spyOn(time, 'todos').mockResolvedValue([]);
  await todos.reload();
  vi.spyOn(time, 'createTodo').mockImplementation(async () => {
    list.mockResolvedValue([milk]);
    return {} as Todo;
  });
  const added = addTodo({ title: 'Milk' });
  await network.clock.advance(3000);
  expect(await added).toEqual(milk);
  list.mockResolvedValue([null as unknown as Todo]);
  // Whether this fails doesn't matter here, only that the row is kept.
  await todos.reloadOne('one').catch(() => {});
  expect(todos.find('one')).toEqual(milk);
});

test('todos with the same key can still change places, next to one that is new', async () => {
  const rows = ['a', 'b'].map((id) => todo(id)) as [Todo, Todo];
  vi.spyOn(time, 'todos').mockResolvedValue(rows);
  await todos.reload();
  let answer = (_: Todo) => {};
  vi.spyOn(time, 'createTodo').mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const reorder = vi.spyOn(time, 'reorderTodo').mockResolvedValue(undefined);
  void addTodo({ title: 'new' });
  const draft = [...todos.get().rows.values()].find(({ title }) => title === 'new') as Todo;
  expect(draft.sortKey).toBe('9');
  // Between 'i' and 'i' there is no room for a key, so the place is told only by its neighbours.
  const moved = reorderTodo(rows[0], rows[1], { ...draft, sortKey: 'i' });
  await network.clock.advance(100);
  // The neighbour below has no id from the server yet, and the move waits for it.
  expect(reorder).not.toHaveBeenCalled();
  answer({ ...draft, id: 'server' });
  await network.clock.advance(100);
  await moved;
  // The draft's own id has been replaced by the one that the server gave.
  expect(reorder).toHaveBeenCalledWith('a', { after: 'b', before: 'server' });
});
