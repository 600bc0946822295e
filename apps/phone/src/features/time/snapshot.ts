// What the phone keeps of time between two runs of the app. It is only a copy: what it lacks is loaded again.

import { DEFAULT_CALENDAR_SETTINGS } from '@ruvo/protocol/time/calendar';
import { isPlainRecord, isText, type JsonRecord, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { EMPTY_TIME, type Pending, type Rows, type TimeState } from './time-state';

/** More would find no room. Those that are next are wanted first. */
const KEPT_MAX = 250;

/** As the server knows them: nobody can tell what becomes of what is being changed. */
const settled = <Row>(rows: Rows<Row>, pending: Pending<Row>): Row[] =>
  [...new Map<string, Row | null>([...rows, ...pending]).values()].filter((row) => row !== null);

const nearestFirst = <Row extends { start: string }>(rows: Row[]): Row[] =>
  rows
    .map((row) => ({ row, distance: Math.abs(Date.parse(row.start) - clock.now()) }))
    .sort((a, b) => a.distance - b.distance)
    .map(({ row }) => row);

const byId = <Row extends { id: string }>(rows: Row[]) =>
  Object.fromEntries(rows.slice(0, KEPT_MAX).map((row) => [row.id, row]));

export function snapshot(state: TimeState): JsonRecord {
  const { occurrences, accounts, calendars, settings, pendingSettings, lists, suggestions } = state;
  const events = settled(state.events, state.pendingEvents);
  const todos = settled(state.todos, state.pendingTodos);
  return {
    events: byId(nearestFirst(events)),
    loaded: [],
    occurrences: occurrences.slice(0, KEPT_MAX),
    accounts,
    calendars,
    settings: pendingSettings ?? settings,
    todos: byId(todos.sort((a, b) => Number(!!a.doneAt) - Number(!!b.doneAt))),
    lists,
    automations: byId(settled(state.automations, state.pendingAutomations)),
    suggestions,
  };
}

/** Whatever another version of the app has stored, something sound comes out. */
export function hydrate(stored: unknown): TimeState {
  if (!isPlainRecord(stored)) return EMPTY_TIME;
  const events = rowsIn(stored.events, 'start', 'end');
  const todos = rowsIn(stored.todos, 'title', 'sortKey');
  const automations = rowsIn(stored.automations, 'name');
  const calendars = itemsIn(stored.calendars);
  return {
    ...EMPTY_TIME,
    events,
    occurrences: listOf(stored.occurrences).filter((one) => isText(recordOf(one).at)),
    accounts: itemsIn(stored.accounts),
    calendars,
    settings: { ...DEFAULT_CALENDAR_SETTINGS, ...recordOf(stored.settings) },
    statusLoaded: calendars.length > 0,
    todos,
    todosLoaded: todos.size > 0,
    lists: itemsIn(stored.lists),
    automations,
    automationsLoaded: automations.size > 0,
    suggestions: itemsIn(stored.suggestions),
  } as TimeState;
}

const isItem = (value: unknown) => isText(recordOf(value).id);
const itemsIn = (stored: unknown) => listOf(stored).filter(isItem);

/** Those that have an id and these texts. */
const rowsIn = (stored: unknown, ...texts: string[]) =>
  new Map(
    Object.entries(recordOf(stored)).filter(
      ([, row]) => isItem(row) && texts.every((name) => typeof recordOf(row)[name] === 'string'),
    ),
  );
