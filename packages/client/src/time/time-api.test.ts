/*
 * Drives the two API classes through a fake request function, which notes each call as one line of
 * text and hands back prepared answers in order. The table checks the method, address and JSON
 * body of single calls. The last test checks which answers count as lists and which are refused.
 */
import { expect, test } from 'vitest';
import type { RequestOptions } from '../client-options';
import { TimeApi } from './time-api';
import { UserAgentsApi } from './user-agents-api';

interface Played {
  time: TimeApi;
  agents: UserAgentsApi;
  calls: string[];
}

/**
 * Both classes share one queue of answers and one record of calls. Once the queue is used up, the
 * answer is undefined.
 */
function service(...answers: unknown[]): Played {
  const calls: string[] = [];
  const api = async (url: string, { method = 'GET', json }: RequestOptions = {}) => {
    // Without a body, JSON.stringify gives undefined and the filter drops it, so a plain GET ends
    // with its address. Keys that are undefined vanish from the JSON too: planDay without ids
    // shows the date alone.
    calls.push([method, url, JSON.stringify(json)].filter(Boolean).join(' '));
    return answers.shift() as never;
  };
  return { time: new TimeApi(api), agents: new UserAgentsApi(api), calls };
}

// A space becomes %20 in a path but + in a query, and an empty `q` is left out.
test.each<[(service: Played) => Promise<unknown>, string]>([
  [({ time }) => time.todos(), 'GET /v1/todos'],
  [
    ({ time }) => time.events({ from: 'a', to: 'b', calendars: ['a b', 'c'], q: '', includeAi: true }),
    'GET /v1/calendar/events?from=a&to=b&calendars=a+b%2Cc&include=ai',
  ],
  [({ time }) => time.deleteEvent('ev 1'), 'DELETE /v1/calendar/events/ev%201?scope=this'],
  [
    ({ time }) => time.deleteEvent('e', 'all', false),
    'DELETE /v1/calendar/events/e?scope=all&notifyGuests=false',
  ],
  [
    ({ time }) => time.updateEvent('e', { title: 'x' }, 'all'),
    'PATCH /v1/calendar/events/e?scope=all {"title":"x","scope":"all"}',
  ],
  [({ time }) => time.planDay('2030-01-01'), 'POST /v1/todos/plan-day {"date":"2030-01-01"}'],
  [
    ({ time }) => time.reorderTodo('t', { after: 'a', before: null }),
    'POST /v1/todos/reorder {"id":"t","after":"a","before":null}',
  ],
  [
    ({ time }) => time.testAutomation('draft', { type: 'webhook' }),
    'POST /v1/automations/draft/test {"trigger":{"type":"webhook"}}',
  ],
  [({ time }) => time.automationRuns('a'), 'GET /v1/automations/a/runs?limit=50'],
  [({ agents }) => agents.wake('a', ''), 'POST /v1/user-agents/a/run {}'],
  [({ agents }) => agents.activity('a'), 'GET /v1/user-agents/a/activity?limit=50'],
])('a call: %#', async (call, line) => {
  // An empty list satisfies the calls that insist on one; the others pass it on unread.
  const played = service([]);
  await call(played);
  expect(played.calls).toEqual([line]);
});

test('lists come bare or under their name, and anything else doesn’t count as an empty one', async () => {
  const { time } = service([1], { todos: [2] }, { todos: 3 }, undefined);
  expect([await time.todos(), await time.todos()]).toEqual([[1], [2]]);
  await expect(time.todos()).rejects.toThrow();
  await expect(time.todos()).rejects.toThrow();
  const { time: calendar } = service([1], { events: [], occurrences: [] });
  const week = { from: 'a', to: 'b' };
  expect([await calendar.events(week), await calendar.events(week)]).toEqual([
    { events: [1] },
    { events: [], occurrences: [] },
  ]);
});
