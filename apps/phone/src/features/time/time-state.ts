// What the phone knows of the calendar, the todos and the automations.

import type { Automation, AutomationOccurrence } from '@ruvo/protocol/time/automations';
import {
  type Calendar,
  type CalendarAccount,
  type CalendarEvent,
  type CalendarSettings,
  DEFAULT_CALENDAR_SETTINGS,
} from '@ruvo/protocol/time/calendar';
import type { Todo, TodoList, TodoSuggestion } from '@ruvo/protocol/time/todos';
import type { TimeWindow } from './loaded-windows';

/** A stretch of time that is proposed for something. It stands in the calendar until the user decides. */
export interface GhostBlock {
  id: string;
  title: string;
  start: string;
  end: string;
  /** "plan_day" for what planning the day proposes. */
  source: string;
  todoId?: string;
  reason?: string;
}

export type Rows<Row> = ReadonlyMap<string, Row>;

/**
 * The rows with a change that the server hasn't answered, as the server knows them; null for those that it doesn't know yet.
 */
export type Pending<Row> = Rows<Row | null>;

export interface TimeState {
  /** As they are shown: with every change that somebody has made here. */
  events: Rows<CalendarEvent>;
  pendingEvents: Pending<CalendarEvent>;
  /** For which times the events are known. */
  loaded: readonly TimeWindow[];
  /** Planned runs of automations, as the calendar shows them. */
  occurrences: readonly AutomationOccurrence[];
  accounts: readonly CalendarAccount[];
  calendars: readonly Calendar[];
  settings: CalendarSettings;
  pendingSettings: CalendarSettings | null;
  /** Accounts, calendars and settings are known. */
  statusLoaded: boolean;
  todos: Rows<Todo>;
  pendingTodos: Pending<Todo>;
  todosLoaded: boolean;
  lists: readonly TodoList[];
  automations: Rows<Automation>;
  pendingAutomations: Pending<Automation>;
  automationsLoaded: boolean;
  ghosts: readonly GhostBlock[];
  /** What the assistant would change about the todos, oldest first. */
  suggestions: readonly TodoSuggestion[];
  suggestionsLoaded: boolean;
  /** The ids that the server has given to rows, by those that they had before. */
  renamed: Rows<string>;
  /** Counts what people and the server's answers to them have changed here. */
  edits: number;
  /** By id: at which count it was last changed so. Whatever was asked for before tells nothing new of it. */
  editedAt: Rows<number>;
}

export const EMPTY_TIME: TimeState = {
  events: new Map(),
  pendingEvents: new Map(),
  loaded: [],
  occurrences: [],
  accounts: [],
  calendars: [],
  settings: DEFAULT_CALENDAR_SETTINGS,
  pendingSettings: null,
  statusLoaded: false,
  todos: new Map(),
  pendingTodos: new Map(),
  todosLoaded: false,
  lists: [],
  automations: new Map(),
  pendingAutomations: new Map(),
  automationsLoaded: false,
  ghosts: [],
  suggestions: [],
  suggestionsLoaded: false,
  renamed: new Map(),
  edits: 0,
  editedAt: new Map(),
};

/** Whoever opened a row before it was created still knows it by its first id. */
const rowOf = <Row>(rows: Rows<Row>, { renamed }: TimeState, id: string): Row | undefined =>
  rows.get(id) ?? rows.get(renamed.get(id) ?? '');

export const eventOf = (state: TimeState, id: string) => rowOf(state.events, state, id);
export const todoOf = (state: TimeState, id: string) => rowOf(state.todos, state, id);
export const automationOf = (state: TimeState, id: string) => rowOf(state.automations, state, id);

type Spanning = Pick<CalendarEvent, 'start' | 'end'>;

/** What has no length belongs to the time at which it begins. */
export function touches({ start, end }: Spanning, [from, to]: TimeWindow): boolean {
  const begins = Date.parse(start);
  return begins < to && (begins >= from || Date.parse(end) > from);
}

/** The events that a calendar shows between two times, in no order. */
export function visibleEvents(
  { events, calendars, settings }: TimeState,
  from: number,
  to: number,
): CalendarEvent[] {
  const hidden = new Set(calendars.filter(({ visible }) => !visible).map(({ id }) => id));
  return [...events.values()].filter(
    (event) =>
      !hidden.has(event.calendarId) &&
      event.status !== 'cancelled' &&
      (settings.showDeclined || event.myResponse !== 'declined') &&
      touches(event, [from, to]),
  );
}
