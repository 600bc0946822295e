// Each change to what the phone knows of time. What says the same as before stays the same object.

import type { Automation, AutomationOccurrence } from '@ruvo/protocol/time/automations';
import {
  type Calendar,
  type CalendarAccount,
  type CalendarEvent,
  type CalendarSettings,
  DEFAULT_CALENDAR_SETTINGS,
} from '@ruvo/protocol/time/calendar';
import type { Todo, TodoList, TodoSuggestion } from '@ruvo/protocol/time/todos';
import { keepSame } from '#/state/keep-same';
import { isSameEvent, isSameTodo } from './drafts';
import { clipWindows, mergeWindow, type TimeWindow } from './loaded-windows';
import { confirmChange, showChange, type Table, takeBack, takeIn, withRow } from './rows';
import { type GhostBlock, type TimeState, touches } from './time-state';

/**
 * The key of a kind is both the first word of its actions and its key in `FIELDS`, so a new kind
 * has to be added in both places.
 */
export interface RowKinds {
  event: CalendarEvent;
  todo: Todo;
  automation: Automation;
}
export type RowKind = keyof RowKinds;

type ActionOn<Kind extends RowKind> =
  /** Shows a change before the server has answered. A row that is null is gone. */
  | { t: `${Kind}.optimistic`; id: string; row: RowKinds[Kind] | null }
  /** What the server has made of the change. */
  | { t: `${Kind}.confirm`; id: string; row: RowKinds[Kind] | null }
  | { t: `${Kind}.rollback`; id: string }
  /** Of a row that was loaded, `asked` tells when. Without it, the row is news. */
  | { t: `${Kind}.upsert`; row: RowKinds[Kind]; asked?: number }
  | { t: `${Kind}.remove`; id: string; asked?: number };

/** What is loaded tells how many edits there had been when it was asked for. */
type LoadAction = { asked: number } & (
  | {
      t: 'status';
      accounts: CalendarAccount[];
      calendars: Calendar[];
      settings: Partial<CalendarSettings> | undefined;
    }
  | {
      t: 'events';
      from: number;
      to: number;
      events: CalendarEvent[];
      occurrences?: AutomationOccurrence[];
    }
  | { t: 'todos'; todos: Todo[] }
  | { t: 'automations'; automations: Automation[] }
);

export type TimeAction =
  | { [Kind in RowKind]: ActionOn<Kind> }[RowKind]
  | LoadAction
  | { t: 'settings.optimistic'; settings: CalendarSettings }
  | { t: 'settings.rollback' }
  | { t: 'settings'; settings: Partial<CalendarSettings> }
  | { t: 'calendar'; calendar: Calendar }
  | { t: 'lists'; lists: TodoList[] }
  | { t: 'ghosts'; ghosts: GhostBlock[] }
  | { t: 'ghost.remove'; id: string }
  | { t: 'suggestions'; suggestions: TodoSuggestion[] }
  | { t: 'suggestion.remove'; id: string }
  | { t: 'suggestion.restore'; suggestion: TodoSuggestion }
  /** Any of the events may have changed: their times are to be loaded anew when they are shown. */
  | { t: 'outdated' }
  | { t: 'evict'; keep: readonly TimeWindow[] };

export function reduce(state: TimeState, action: TimeAction): TimeState {
  switch (action.t) {
    case 'event.optimistic':
    case 'todo.optimistic':
    case 'automation.optimistic':
      // Counts no edit yet. An upsert leaves a pending row alone, and confirm or rollback count
      // the edit once the change is settled.
      return changeRows(state, action, (table) => showChange(table, action.id, action.row));
    case 'event.confirm':
    case 'todo.confirm':
    case 'automation.confirm': {
      const { id, row } = action;
      const next = changeRows(state, action, (table) => confirmChange(table, id, row));
      // The server may give the row another id. If 'a' is confirmed as 'b', both count as edited
      // and `renamed` leads from 'a' to 'b' for whoever still holds the old id.
      return row && row.id !== id
        ? { ...edited(next, id, row.id), renamed: withRow(next.renamed, id, row.id) }
        : edited(next, id);
    }
    case 'event.rollback':
    case 'todo.rollback':
    case 'automation.rollback':
      // The edit is counted even though the old row returns, so that a list asked for while the
      // change was on its way can't overwrite it.
      return edited(
        changeRows(state, action, (table) => takeBack(table, action.id)),
        action.id,
      );
    case 'event.upsert':
    case 'todo.upsert':
    case 'automation.upsert': {
      const { row, asked } = action;
      // The row stays as it is while a change to it is pending, or if it was edited after `asked`.
      // News has no `asked`, so only a pending change holds it back.
      const next = changeRows(state, action, (table) =>
        table.pending.has(row.id) || isNewer(state, asked)(row.id)
          ? table
          : { ...table, rows: withRow(table.rows, row.id, keepSame(table.rows.get(row.id), row)) },
      );
      // News makes earlier requests stale for this row. A loaded row doesn't, since it is only as
      // new as its own request.
      return asked === undefined ? edited(next, row.id) : next;
    }
    case 'event.remove':
    case 'todo.remove':
    case 'automation.remove': {
      const { id, asked } = action;
      // Unlike an upsert, a removal doesn't stop at a pending change: only an edit made after
      // `asked` holds it back.
      const next = changeRows(state, action, (table) =>
        isNewer(state, asked)(id) ? table : confirmChange(table, id, null),
      );
      const occurrences = next.occurrences.filter(({ automationId }) => automationId !== id);
      return edited({ ...next, occurrences }, id);
    }

    case 'settings.optimistic':
      // Holds on to the settings from before the first unconfirmed change. Going from A to B to C
      // leaves A pending, so a rollback returns to A and not to B.
      return {
        ...state,
        settings: action.settings,
        pendingSettings: state.pendingSettings ?? state.settings,
      };
    case 'settings.rollback':
      return withSettings(state, state.pendingSettings ?? state.settings);
    case 'settings':
      // The answer may be partial. It is laid over the settings from before any optimistic change,
      // so a value that was only shown doesn't pass for a confirmed one.
      return withSettings(state, { ...(state.pendingSettings ?? state.settings), ...action.settings });
    case 'calendar': {
      const { calendar } = action;
      // When the default moves to this calendar, the one that had it loses it. A calendar that
      // isn't in the list yet isn't added.
      const calendars = state.calendars.map((other) => {
        if (other.id === calendar.id) return calendar;
        return calendar.isDefault && other.isDefault ? { ...other, isDefault: false } : other;
      });
      // All ids count as edited, because another calendar may have lost its default; an older
      // status then can't give it back.
      return edited({ ...state, calendars }, ...calendars.map(({ id }) => id));
    }

    case 'status':
    case 'events':
    case 'todos':
    case 'automations':
      return withLoaded(state, action);
    case 'lists':
      return { ...state, lists: keepSame(state.lists, action.lists) };

    case 'ghosts':
      return { ...state, ghosts: action.ghosts };
    case 'ghost.remove':
      return { ...state, ghosts: state.ghosts.filter(({ id }) => id !== action.id) };
    case 'suggestions':
      return { ...state, suggestions: action.suggestions, suggestionsLoaded: true };
    case 'suggestion.remove':
      return { ...state, suggestions: state.suggestions.filter(({ id }) => id !== action.id) };
    case 'suggestion.restore': {
      const { suggestion } = action;
      if (state.suggestions.some(({ id }) => id === suggestion.id)) return state;
      const suggestions = [...state.suggestions, suggestion];
      // Sorts the copy, not the state's own array. Times are compared as strings; equal ones give
      // 0 and keep their order.
      suggestions.sort((a, b) => (a.createdAt < b.createdAt ? -1 : Number(a.createdAt > b.createdAt)));
      return { ...state, suggestions };
    }

    case 'outdated':
      // No window counts as loaded any more, and the edit keeps answers already on their way from
      // marking theirs as loaded. The events themselves stay and can be shown meanwhile.
      return edited({ ...state, loaded: [] }, ALL_EVENTS);
    case 'evict':
      return evict(state, action.keep);
  }
}

type AnyRow = RowKinds[RowKind];

const FIELDS = {
  event: ['events', 'pendingEvents'],
  todo: ['todos', 'pendingTodos'],
  automation: ['automations', 'pendingAutomations'],
} as const;

/** The first word of an action names the rows that it changes. */
function changeRows(
  state: TimeState,
  { t }: { t: `${RowKind}.${string}` },
  change: (table: Table<AnyRow>) => Table<AnyRow>,
): TimeState {
  // 'event.upsert' gives 'event', and with it `events` and `pendingEvents`.
  const [rows, pending] = FIELDS[t.split('.', 1)[0] as RowKind];
  const table = { rows: state[rows], pending: state[pending] } as Table<AnyRow>;
  const next = change(table);
  // A change that hands back its own table leaves the state the same object, which skipped upserts
  // rely on.
  return next === table ? state : { ...state, [rows]: next.rows, [pending]: next.pending };
}

/** Whatever was asked for before this tells nothing new of these rows. */
function edited(state: TimeState, ...ids: string[]): TimeState {
  // If there were 4 edits, these ids now stand at 5. A load asked for at 4 yields to that; one
  // asked for at 5 doesn't.
  const edits = state.edits + 1;
  return {
    ...state,
    edits,
    editedAt: new Map([...state.editedAt, ...ids.map((id) => [id, edits] as const)]),
  };
}

/**
 * An id that was never edited counts as 0. Without `asked` nothing is newer, as no edit count
 * exceeds infinity.
 */
const isNewer =
  ({ editedAt }: TimeState, asked = Number.POSITIVE_INFINITY) =>
  (id: string) =>
    (editedAt.get(id) ?? 0) > asked;

/** These stand where rows have an id. */
const SETTINGS = 'settings';
const ALL_EVENTS = 'events';

const withSettings = (state: TimeState, settings: CalendarSettings) =>
  edited({ ...state, settings, pendingSettings: null }, SETTINGS);

function withLoaded(state: TimeState, action: LoadAction): TimeState {
  const isNewerHere = isNewer(state, action.asked);
  switch (action.t) {
    case 'status': {
      const { accounts, calendars, settings } = action;
      const held = new Map(state.calendars.map((calendar) => [calendar.id, calendar]));
      // A calendar that was edited after the request keeps the version held here, if there is one;
      // otherwise the answer's is taken.
      const known = calendars.map(
        (calendar) => (isNewerHere(calendar.id) && held.get(calendar.id)) || calendar,
      );
      // Settings that are being changed, or were changed since the request, aren't overwritten.
      // Otherwise whatever the server leaves out takes its default.
      const isOurs = state.pendingSettings || isNewerHere(SETTINGS);
      return {
        ...state,
        accounts: keepSame(state.accounts, accounts),
        calendars: keepSame(state.calendars, known),
        settings: isOurs
          ? state.settings
          : keepSame(state.settings, { ...DEFAULT_CALENDAR_SETTINGS, ...settings }),
        statusLoaded: true,
      };
    }
    case 'events': {
      const { from, to, occurrences } = action;
      const events = takeIn(
        { rows: state.events, pending: state.pendingEvents },
        {
          rows: action.events,
          covers: (event) => touches(event, [from, to]),
          isNewer: isNewerHere,
          isTwin: isSameEvent,
        },
      );
      const isElsewhere = ({ at }: AutomationOccurrence) => !isWithin(at, [from, to]);
      return {
        ...state,
        events,
        loaded: isNewerHere(ALL_EVENTS) ? state.loaded : mergeWindow(state.loaded, from, to),
        occurrences: occurrences
          ? keepSame(state.occurrences, [...state.occurrences.filter(isElsewhere), ...occurrences])
          : state.occurrences,
      };
    }
    case 'todos': {
      const todos = takeIn(
        { rows: state.todos, pending: state.pendingTodos },
        { rows: action.todos, covers: () => true, isNewer: isNewerHere, isTwin: isSameTodo },
      );
      return { ...state, todos, todosLoaded: true };
    }
    case 'automations': {
      const automations = takeIn(
        { rows: state.automations, pending: state.pendingAutomations },
        { rows: action.automations, covers: () => true, isNewer: isNewerHere },
      );
      return { ...state, automations, automationsLoaded: true };
    }
  }
}

const isWithin = (time: string, [from, to]: TimeWindow) => {
  // The start belongs to the window and the end doesn't: of 0 to 10 and 10 to 20, only the second
  // has 10. A time that can't be parsed is in neither, as NaN fails both comparisons.
  const at = Date.parse(time);
  return at >= from && at < to;
};

/** Forgets the events of all other times. What is being changed stays. */
function evict(state: TimeState, keep: readonly TimeWindow[]): TimeState {
  const isKept = ([id, event]: [string, CalendarEvent]) =>
    state.pendingEvents.has(id) || keep.some((window) => touches(event, window));
  // Loaded windows are cut to the same bounds, or a forgotten time would still pass for loaded.
  return {
    ...state,
    events: new Map([...state.events].filter(isKept)),
    loaded: clipWindows(state.loaded, keep),
    occurrences: state.occurrences.filter(({ at }) => keep.some((window) => isWithin(at, window))),
  };
}
