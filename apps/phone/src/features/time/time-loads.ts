// Loads what the phone shows of time. Loads never fail for their caller.

import { isRefusal } from '@ruvo/client/calls/errors';
import { addDays } from '@ruvo/client/time/days';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { newestWins, type RunSignal } from '#/state/account/newest-wins';
import { answered } from '#/state/connection/answered';
import { ostrel } from '#/state/connection/ostrel';
import { checkSignIn } from '#/state/lifecycle/account-end';
import { useSelected } from '#/state/useSelected';
import { covered, type TimeWindow } from './loaded-windows';
import type { TimeAction } from './reduce';
import { dispatch, getTime, hydrateTime } from './time-store';

type Area = 'events' | 'status' | 'todos';

/** What couldn't be loaded when it was last tried. */
const failures = createStore<readonly Area[]>(() => []);

const hasAny = (areas: readonly Area[]) => areas.length > 0;
export const timeLoadFailed = () => hasAny(failures.getState());
export const useTimeLoadFailed = (): boolean => useSelected(failures, hasAny);
export const useLoadFailed = (area: Area): boolean => useSelected(failures, (areas) => areas.includes(area));

const noteFailure = (area: Area, failed: boolean) =>
  failures.setState((areas) => [...areas.filter((other) => other !== area), ...(failed ? [area] : [])], true);

/** Asks the server. `asked` is the count of edits by then. */
type Ask = (asked: number) => Promise<TimeAction[]>;

interface Load {
  ask: Ask;
  /** A failure is told of where it shows. */
  area?: Area;
}

/**
 * Loads what has to do with each other one after the other, so that no answer undoes a later one. What is wanted by then
 * goes together, each thing once.
 */
function createLoader() {
  const wanted = new Map<unknown, Load>();

  async function load(what: unknown, one: Load, signal: RunSignal) {
    const { ask, area } = one;
    try {
      const actions = await answered(() => ask(getTime().edits));
      // A run that takes too long leaves what it has asked for to the next.
      if (signal.aborted) return;
      actions.forEach(dispatch);
      if (area) noteFailure(area, false);
    } catch (error) {
      if (signal.aborted) return;
      checkSignIn(error);
      if (area && !signal.aborted) noteFailure(area, true);
    }
    if (wanted.get(what) === one) wanted.delete(what);
  }

  const run = newestWins(async (signal) => {
    await Promise.resolve();
    await Promise.all([...wanted].map(([what, one]) => load(what, one, signal)));
  });

  return {
    load(what: unknown, ask: Ask, area?: Area): Promise<void> {
      wanted.set(what, { ask, area });
      return run();
    },
    forget: () => wanted.clear(),
  };
}

const [status, events, todos, automations] = [createLoader(), createLoader(), createLoader(), createLoader()];

/** Accounts, calendars and settings. */
export const loadStatus = () =>
  status.load(
    'status',
    async (asked) => {
      const { accounts = [], calendars = [], settings } = await ostrel.time.calendarStatus();
      return [{ t: 'status', accounts, calendars, settings, asked }];
    },
    'status',
  );

export const loadTodos = () =>
  todos.load(
    'todos',
    async (asked) => {
      // What fails beside the todos themselves leaves what is known.
      const [all, today, lists] = await Promise.all([
        ostrel.time.todos({ view: 'all' }),
        ostrel.time.todos({ view: 'today' }).catch(() => [...getTime().todos.values()]),
        ostrel.time.todoLists().catch(() => [...getTime().lists]),
      ]);
      const ids = new Set(all.map(({ id }) => id));
      const doneToday = today.filter(({ id, doneAt }) => doneAt && !ids.has(id));
      return [
        { t: 'lists', lists },
        { t: 'todos', todos: [...all, ...doneToday], asked },
      ];
    },
    'todos',
  );

export const loadAutomations = () =>
  automations.load('all', async (asked) => [
    { t: 'automations', automations: await ostrel.time.automations(), asked },
  ]);

interface OneRow<Row> {
  loader: ReturnType<typeof createLoader>;
  ask: () => Promise<Row | undefined>;
  found: (row: Row, asked: number) => TimeAction;
  gone: (asked: number) => TimeAction;
}

/** Settles to whether the server has answered: what isn't there then is gone. */
async function loadOne<Row>({ loader, ask, found, gone }: OneRow<Row>): Promise<boolean> {
  let isAnswered = false;
  await loader.load(Symbol(), async (asked) => {
    const row = await ask().catch((error) => {
      if (isRefusal(error, 404)) return undefined;
      throw error;
    });
    isAnswered = true;
    return [row ? found(row, asked) : gone(asked)];
  });
  return isAnswered;
}

export const loadAutomation = (id: string): Promise<boolean> =>
  loadOne({
    loader: automations,
    ask: () => ostrel.time.automation(id),
    found: (row, asked) => ({ t: 'automation.upsert', row, asked }),
    gone: (asked) => ({ t: 'automation.remove', id, asked }),
  });

export const loadEvent = (id: string): Promise<boolean> =>
  loadOne({
    loader: events,
    ask: () => ostrel.time.event(id),
    found: (row, asked) => ({ t: 'event.upsert', row, asked }),
    gone: (asked) => ({ t: 'event.remove', id, asked }),
  });

const loadWindow = (name: string, window: () => TimeWindow | null) =>
  events.load(
    name,
    async (asked) => {
      const wanted = window();
      if (!wanted) return [];
      const [from, to] = wanted;
      const answer = await ostrel.time.events({
        from: new Date(from).toISOString(),
        to: new Date(to).toISOString(),
        includeAi: getTime().settings.showAiLayer,
      });
      return [{ t: 'events', from, to, ...answer, asked }];
    },
    'events',
  );

const HOUR_MS = 3_600_000;

/** Reminders are planned from these. */
const soon = (): TimeWindow => [clock.now() - HOUR_MS, clock.now() + 49 * HOUR_MS];

export const loadSoon = () => loadWindow('soon', soon);

/** What the calendar shows, or last showed. */
let view: TimeWindow | null = null;

const around = ([from, to]: TimeWindow, days: number): TimeWindow => [
  addDays(from, -days),
  addDays(to, days),
];

/** Turning a page or two needs no request. */
const LOADED_DAYS = 7;
const KEPT_DAYS = 45;
const HELD_MAX = 1500;

const viewWindow = () => view && around(view, LOADED_DAYS);

export const loadView = () => loadWindow('view', viewWindow);

/** The calendar shows another time. */
export function setView(from: number, to: number) {
  view = [from, to];
  if (!covered(getTime().loaded, ...around(view, LOADED_DAYS))) void loadView();
  if (getTime().events.size > HELD_MAX) dispatch({ t: 'evict', keep: [around(view, KEPT_DAYS), soon()] });
}

/** Loads everything anew. */
export async function refreshTime(): Promise<void> {
  await hydrateTime();
  dispatch({ t: 'outdated' });
  await Promise.all([
    loadStatus(),
    loadTodos(),
    loadAutomations(),
    loadSoon(),
    ...(view ? [loadView()] : []),
  ]);
}

/** The account has ended. */
export function resetLoads() {
  view = null;
  failures.setState([], true);
  for (const loader of [status, events, todos, automations]) loader.forget();
}
