import type { Todo } from '@ruvo/protocol/time/todos';
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { expect, test } from 'vitest';
import { keyBetween } from './order-keys';
import { applyTodoPatch, dayPatch, taskGroups, todaySections } from './todo-sections';

// The expected days and hours below depend on this zone, which is ahead of UTC and has summer
// time.
process.env.TZ = 'Europe/Berlin';

const todo = (id: string, more?: Partial<Todo>): Todo => ({
  id,
  listId: 'l',
  title: id,
  notes: null,
  dueDate: null,
  dueAt: null,
  plannedFor: null,
  scheduledEventId: null,
  priority: 0,
  doneAt: null,
  sortKey: 'i',
  parentId: null,
  recurrence: null,
  assignee: 'me',
  sessionId: null,
  automationId: null,
  agentId: null,
  runStatus: null,
  runSummary: null,
  createdBy: 'user',
  carriedOver: false,
  syncState: 'synced',
  provider: 'ruvo',
  updatedAt: '',
  ...more,
});

// The keys are middles among the digits 0-9 and a-z: "i" is 18 of 36 and "9" half of that. Between
// neighbours such as "a" and "b" a digit is added. Before "1" comes "0i", because a bare "0" would
// leave no room in front of it.
test.each([
  [null, null, 'i'],
  [null, 'i', '9'],
  ['i', null, 'r'],
  ['a', 'b', 'ai'],
  ['az', 'b', 'azi'],
  [null, '1', '0i'],
  ['12', '2', '1j'],
  ['a', 'ab', 'a5'],
  ['y', null, 'z'],
  ['z', null, 'zi'],
])('between %j and %j comes %j', (a, b, key) => expect(keyBetween(a, b)).toBe(key));

test('there is always room between two todos', () => {
  // The seed makes a failure repeatable.
  const random = seededRandom(5);
  const keys = [keyBetween(null, null)];
  for (let i = 0; i < 2000; i++) {
    const at = Math.floor(random() * (keys.length + 1));
    // At either end one neighbour is undefined, which means open on that side.
    keys.splice(at, 0, keyBetween(keys[at - 1], keys[at]));
  }
  expect(keys).toEqual([...keys].sort((a, b) => (a < b ? -1 : 1)));
  // The comparison above never says equal, so doubled keys need a check of their own.
  expect(new Set(keys).size).toBe(keys.length);
  expect(() => keyBetween('i', 'i')).toThrow('keyBetween: a must sort before b');
});

const TODAY = '2030-01-01';
/**
 * "overdue" and "carried" each have a day ahead as well, to show that the earlier one decides. A
 * failed run is still the assistant's, a finished one isn't.
 */
const all = [
  todo('overdue', { dueDate: '2029-12-31', plannedFor: '2030-01-02' }),
  todo('carried', { plannedFor: '2029-12-30', dueDate: '2030-01-08' }),
  // In Berlin that is today.
  todo('late', { dueAt: '2029-12-31T23:30:00Z', sortKey: 'a' }),
  todo('ruvo', { assignee: 'ruvo', runStatus: 'failed' }),
  todo('ruvo done', { assignee: 'ruvo', runStatus: 'done' }),
  todo('next week', { plannedFor: '2030-01-08' }),
  todo('sub', { parentId: 'carried' }),
  todo('done today', { doneAt: '2030-01-01T08:00:00Z' }),
  todo('done yesterday', { doneAt: '2029-12-31T08:00:00Z' }),
];
const groups = (view: 'today' | 'all' | 'done' | 'upcoming') =>
  Object.fromEntries(taskGroups(all, view, TODAY).map(({ key, items }) => [key, items.map(({ id }) => id)]));

test('todos stand where somebody would look for them', () => {
  const { done, anytime } = todaySections(all, TODAY);
  // "ruvo done" has no day and no active run, which leaves "anytime". The subtask appears nowhere.
  expect([done, anytime].map((items) => items.map(({ id }) => id))).toEqual([['done today'], ['ruvo done']]);
  // "late" comes before "carried" because its sort key "a" is below "i".
  const now = { overdue: ['overdue'], today: ['late', 'carried'], ruvo: ['ruvo'] };
  expect(groups('today')).toEqual(now);
  expect(groups('all')).toEqual({ ...now, upcoming: ['next week'], anytime: ['ruvo done'] });
  expect(groups('upcoming')).toEqual({ 'day:2030-01-08': ['next week'] });
  expect(groups('done')).toEqual({ doneToday: ['done today'], doneYesterday: ['done yesterday'] });
});

test('another day keeps the hour', () => {
  // Summer time begins in Berlin on 2030-03-31. 08:30 UTC is 09:30 the day before, and 09:30 on
  // the new day is 07:30 UTC. The seconds are dropped.
  expect(
    dayPatch(todo('a', { dueAt: '2030-03-30T08:30:20Z', plannedFor: '2030-03-30' }), '2030-03-31'),
  ).toEqual({
    dueDate: '2030-03-31',
    dueAt: '2030-03-31T07:30:00.000Z',
    plannedFor: null,
  });
  expect(dayPatch(todo('a', { plannedFor: TODAY, dueDate: '2030-01-05' }), TODAY)).toEqual({
    dueDate: TODAY,
  });
  expect(dayPatch(todo('a'), TODAY)).toEqual({ plannedFor: TODAY });
  expect(dayPatch(todo('a'), null)).toEqual({ plannedFor: null, dueDate: null, dueAt: null });
});

test('who gets a todo begins anew', () => {
  const mine = todo('a', { sessionId: 's', runStatus: 'done' });
  expect(applyTodoPatch(mine, { done: true }, 'now')).toMatchObject({ doneAt: 'now', sessionId: 's' });
  expect(applyTodoPatch(mine, { assignee: 'me', agentId: 'x' })).toMatchObject({
    assignee: 'ruvo',
    agentId: 'x',
    runStatus: 'queued',
    sessionId: null,
  });
  const his = todo('a', { assignee: 'ruvo', agentId: 'x', sessionId: 's', runStatus: 'running' });
  expect(applyTodoPatch(his, { title: 'b' })).toMatchObject({ runStatus: 'running', sessionId: 's' });
  expect(applyTodoPatch(his, { assignee: 'me' })).toMatchObject({ agentId: null, runStatus: null });
});
