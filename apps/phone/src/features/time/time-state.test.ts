/*
 * Runs short lists of actions through the reducer, starting from EMPTY_TIME, and compares the
 * states that come out. Loads stand in for answers of the server, and their `asked` is the edit
 * count at which they were requested. That count decides whether a load may overwrite a row that
 * was edited here. The later checks take window arithmetic and the stored snapshot on their own.
 */
import '#/state/testing/mock-phone';
import type { Automation } from '@ruvo/protocol/time/automations';
import type { Calendar, CalendarEvent } from '@ruvo/protocol/time/calendar';
import type { Todo } from '@ruvo/protocol/time/todos';
import { expect, test } from 'vitest';
import { covered, mergeWindow, type TimeWindow } from './loaded-windows';
import { reduce, type TimeAction } from './reduce';
import { hydrate, snapshot } from './snapshot';
import { EMPTY_TIME, eventOf, type TimeState, visibleEvents } from './time-state';

/**
 * Each action gets the state that the one before it returned. The checks go on from the same state
 * several times, so the reducer must never alter the state it is given.
 */
const after = (state: TimeState, ...actions: TimeAction[]) => actions.reduce(reduce, state);

const at = (time: number) => new Date(time).toISOString();
const event = (id: string, start = 10, end = 20, more: Partial<CalendarEvent> = {}) =>
  ({
    id,
    title: id,
    calendarId: 'own',
    start: at(start),
    end: at(end),
    status: 'confirmed',
    ...more,
  }) as CalendarEvent;
const todo = (id: string, title = id) => ({ id, title, sortKey: 'i', doneAt: null }) as Todo;
/**
 * By default asked before any edit, for a window that holds the default event of 10 to 20.
 */
const loaded = (events: CalendarEvent[], asked = 0, from = 0, to = 100): TimeAction => ({
  t: 'events',
  from,
  to,
  events,
  asked,
});
const titles = ({ events }: TimeState) => [...events.values()].map(({ title }) => title).sort();

test('no load changes what somebody is changing, or has changed since it was asked for', () => {
  const change = { ...event('a'), title: 'changed' };
  const pending = after(EMPTY_TIME, loaded([event('a'), event('b')]), {
    t: 'event.optimistic',
    id: 'a',
    row: change,
  });
  // The answer lacks b, so b goes; a still waits for its own answer and keeps the changed title.
  expect(titles(after(pending, loaded([event('a')])))).toEqual(['changed']);

  // Taken before the confirmation, which raises the count: a load with this number is older than
  // the saved row, one with `saved.edits` is not.
  const asked = pending.edits;
  const saved = after(pending, { t: 'event.confirm', id: 'a', row: change });
  expect(titles(after(saved, loaded([event('a'), event('b')], asked)))).toEqual(['b', 'changed']);
  expect(titles(after(saved, loaded([event('a'), event('b')], saved.edits)))).toEqual(['a', 'b']);

  const deleted = after(
    saved,
    { t: 'event.optimistic', id: 'b', row: null },
    { t: 'event.confirm', id: 'b', row: null },
  );
  // The load was asked for before b was deleted, so it must not bring b back. Nothing has touched
  // a since, so a follows the answer.
  expect(titles(after(deleted, loaded([event('a'), event('b')], saved.edits)))).toEqual(['a']);
});

test('a refusal puts back what the server last knew, however many changes there were', () => {
  // Only the first change may note the server's row. If the second did so too, the rollback would
  // give 1 to 2 instead of 10 to 20. For an id the server never had, the note is null and the
  // rollback leaves no row.
  const state = after(
    EMPTY_TIME,
    loaded([event('a')]),
    { t: 'event.optimistic', id: 'a', row: event('a', 1, 2) },
    { t: 'event.optimistic', id: 'a', row: null },
    { t: 'event.optimistic', id: 'none', row: null },
    { t: 'event.rollback', id: 'a' },
    { t: 'event.rollback', id: 'none' },
  );
  expect([...state.events.values()]).toEqual([event('a')]);
  expect(state.pendingEvents.size).toBe(0);
});

test('what is being created shows once, also if it was loaded before its answer came', () => {
  const draft = after(EMPTY_TIME, {
    t: 'event.optimistic',
    id: 'ev_1',
    row: { ...event('ev_1'), title: 'Lunch' },
  });
  // The id differs from the draft's, so only the content can tell that both are the same event.
  const lunch = { ...event('server'), title: 'Lunch' };
  expect(titles(after(draft, loaded([lunch])))).toEqual(['Lunch']);
  const created = after(draft, { t: 'event.confirm', id: 'ev_1', row: lunch });
  expect([...created.events.keys()]).toEqual(['server']);
  // No row is left under the first id; `renamed` leads from it to 'server'.
  expect(eventOf(created, 'ev_1')).toBe(lunch);
});

test('an answer for some time replaces what was known of it, and nothing else', () => {
  const runs = (...times: number[]) => times.map((time) => ({ automationId: 'a', at: at(time), name: 'a' }));
  const state = after(EMPTY_TIME, {
    ...loaded([event('before', 0, 10), event('in', 10, 20), event('short', 10, 10), event('after', 20, 30)]),
    occurrences: runs(5, 15),
  } as TimeAction);
  // Windows leave out their end: 'before' ends at 10 and 'after' begins at 20, so both stay.
  // 'short' has no length but begins at 10, so it goes along with 'in'.
  const later = after(state, { ...loaded([], 0, 10, 20), occurrences: [] } as TimeAction);
  expect(titles(later)).toEqual(['after', 'before']);
  expect(later.occurrences).toEqual(runs(5));
  // An answer without `occurrences` says nothing about runs, unlike one with an empty list.
  expect(after(state, loaded([], 0, 10, 20)).occurrences).toEqual(runs(5, 15));

  // 'after' lies outside 5 to 12 and stays only because its change is pending.
  const kept = after(
    state,
    { t: 'event.optimistic', id: 'after', row: event('after', 20, 30) },
    { t: 'evict', keep: [[5, 12]] },
  );
  expect(titles(kept)).toEqual(['after', 'before', 'in', 'short']);
  expect(kept.loaded).toEqual([[5, 12]]);
  expect(titles(after(state, { t: 'evict', keep: [[0, 5]] }))).toEqual(['before']);
});

test('whatever says the same stays the same object', () => {
  const all = Array.from({ length: 1000 }, (_, index) => todo(`todo-${index}`));
  // Cloned rows are equal but never identical, so the old objects survive only if the reducer
  // compares contents.
  const load = (todos: Todo[]): TimeAction => ({ t: 'todos', todos: structuredClone(todos), asked: 0 });
  const before = after(EMPTY_TIME, load(all));
  expect(after(before, load(all)).todos).toBe(before.todos);

  const isOther = (state: TimeState) => [...state.todos].filter(([id, row]) => before.todos.get(id) !== row);
  const changed = all.map((row) => (row.id === 'todo-7' ? todo('todo-7', 'changed') : row));
  expect(isOther(after(before, load(changed)))).toHaveLength(1);
  expect(isOther(after(before, { t: 'todo.optimistic', id: 'todo-7', row: todo('todo-7') }))).toHaveLength(1);
});

test('the calendar leaves out what its owner doesn’t go to', () => {
  // 'own' is not among the calendars and still shows: only a calendar known to be invisible hides
  // its events.
  const state = after(
    EMPTY_TIME,
    {
      t: 'status',
      accounts: [],
      calendars: [{ id: 'hidden', visible: false } as Calendar],
      settings: {},
      asked: 0,
    },
    loaded([
      event('shown'),
      event('hidden', 10, 20, { calendarId: 'hidden' }),
      event('cancelled', 10, 20, { status: 'cancelled' }),
      event('declined', 10, 20, { myResponse: 'declined' }),
    ]),
  );
  const shown = (known: TimeState) => visibleEvents(known, 0, 100).map(({ id }) => id);
  expect(shown(state)).toEqual(['shown']);
  expect(shown(after(state, { t: 'settings', settings: { showDeclined: true } }))).toEqual([
    'shown',
    'declined',
  ]);
  // The events end at 20, just where this window begins.
  expect(visibleEvents(state, 20, 30)).toEqual([]);
});

test('one calendar is the default, and an older answer doesn’t undo that', () => {
  const calendars = ['a', 'b'].map((id) => ({ id, isDefault: id === 'a', visible: true }) as Calendar);
  const status: TimeAction = { t: 'status', accounts: [], calendars, settings: undefined, asked: 0 };
  const chosen = after(EMPTY_TIME, status, {
    t: 'calendar',
    calendar: { ...calendars[1], isDefault: true } as Calendar,
  });
  const isDefault = (state: TimeState) => state.calendars.map((calendar) => calendar.isDefault);
  expect(isDefault(chosen)).toEqual([false, true]);
  // The same status counted the first time, when nothing had been edited yet.
  expect(isDefault(after(chosen, status))).toEqual([false, true]);
});

test('a deleted automation takes its planned runs along', () => {
  const state = after(
    EMPTY_TIME,
    { t: 'automations', automations: [{ id: 'a', name: 'a' } as Automation], asked: 0 },
    { ...loaded([]), occurrences: [{ automationId: 'a', at: at(1), name: 'a' }] } as TimeAction,
    { t: 'automation.remove', id: 'a' },
  );
  expect([state.automations.size, state.occurrences.length]).toEqual([0, 0]);
});

const windows: TimeWindow[] = [
  [0, 10],
  [20, 30],
];
// A shared edge is enough to join, as with 10 to 20; a gap of 1 on either side keeps 11 to 19
// separate.
test.each([
  [10, 20, [[0, 30]]],
  [
    11,
    19,
    [
      [0, 10],
      [11, 19],
      [20, 30],
    ],
  ],
  [5, 25, [[0, 30]]],
])('%i to %i joins what it touches', (from, to, joined) =>
  expect(mergeWindow(windows, from, to)).toEqual(joined),
);

test('only one stretch covers another', () => {
  // The end may coincide, as 30 does. 5 to 25 begins in one window and ends in the other, but 10
  // to 20 is unknown.
  expect([covered([[0, 30]], 5, 30), covered([[0, 30]], 5, 31), covered(windows, 5, 25)]).toEqual([
    true,
    false,
    false,
  ]);
});

test('another start finds what the server knew', () => {
  const state = after(
    EMPTY_TIME,
    loaded([event('a'), event('b')]),
    { t: 'event.optimistic', id: 'a', row: { ...event('a'), title: 'changed' } },
    { t: 'event.optimistic', id: 'b', row: null },
    { t: 'event.optimistic', id: 'new', row: event('new') },
    { t: 'todos', todos: [todo('t')], asked: 0 },
  );
  // JSON turns a Map into an empty object, so the snapshot has to hold its rows in another form.
  const restored = hydrate(JSON.parse(JSON.stringify(snapshot(state))));
  // The changed title, the deletion and the new event are all dropped, and no loaded window is
  // restored.
  expect([titles(restored), restored.todosLoaded, restored.statusLoaded, restored.loaded]).toEqual([
    ['a', 'b'],
    true,
    false,
    [],
  ]);
});

// `restore` passes null when the cache can't be read. In the last case rows of the wrong shape are
// dropped, and no part counts as loaded.
test.each([null, 7, 'text', [], { events: [], todos: { a: 1, b: { id: 'b' } }, calendars: {}, settings: 7 }])(
  'a stored %j does no harm',
  (stored) => expect(hydrate(stored)).toEqual(EMPTY_TIME),
);
