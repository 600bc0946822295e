// Rows as the server tells them: loaded, heard of, or kept since the last start. Which answer is newer is decided here.

import { isRefusal, nonsense } from '@ruvo/client/calls/errors';
import { readRows } from '@ruvo/client/calls/read-rows';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { newestWins, type RunSignal } from '#/state/account/newest-wins';
import { errorText } from '#/state/connection/error-text';
import { createRetry } from '#/state/connection/load-again';
import { isOnline, onlineSince } from '#/state/connection/online';
import { FRESH_MS, onceAnswered } from '#/state/connection/sure';
import { keepSame } from '#/state/keep-same';
import { createRowCache } from './cached-rows';
import type { Source } from './rules';
import { emptyTable, type Identified, idOf, type Rows, type Table, takeIn, tellRow } from './table';

export interface RecordsState<Row> {
  rows: Rows<Row>;
  /** Only then is what isn't there known to be missing. */
  isLoaded: boolean;
  /** Why they couldn't be loaded when that was last tried, in a sentence for people. */
  failure: string | null;
}

interface Moment {
  count: number;
  at: number;
}

export type ToldRows<Row extends Identified> = ReturnType<typeof createToldRows<Row>>;

export function createToldRows<Row extends Identified>(source: Source<Row>) {
  let table = emptyTable<Row>(source.mark);
  const NOTHING: RecordsState<Row> = { rows: table.shown, isLoaded: false, failure: null };
  const store = createStore(() => NOTHING);
  const cache = createRowCache(source.name, source.cached);

  function set(next: Table<Row>, status?: Partial<Omit<RecordsState<Row>, 'rows'>>) {
    if (next.told !== table.told) cache.save(next.told);
    table = next;
    const [before, state] = [store.getState(), { ...store.getState(), ...status, rows: table.shown }];
    const isNews = (Object.keys(state) as (keyof typeof state)[]).some((key) => state[key] !== before[key]);
    if (isNews) store.setState(state, true);
  }

  const isChanging = (id: string) => table.overlays.some((overlay) => idOf(table, overlay) === id);

  function parse(value: unknown): Row | null {
    const row = source.parse(value);
    const known = row && table.told.get(row.id);
    return known && source.merge ? source.merge(row, known) : row;
  }

  const rowsIn = (answer: unknown): Row[] => readRows(answer, parse);

  /** Note it before asking the server. */
  const moment = (): Moment => ({ count: table.moment, at: clock.elapsed() });
  /** When the latest answer was asked for; undefined while there was none. */
  let knownAt: number | undefined;

  /** Takes in what was asked for at that moment. Of a part, `covers` tells which rows it would have held. */
  function take(answer: unknown, { count, at }: Moment, covers?: (row: Row) => boolean) {
    knownAt = Math.max(knownAt ?? at, at);
    const asNow = (row: Row) =>
      spreads.reduce((now, { since, make }) => (count < since ? make(now) : now), row);
    set(takeIn(table, { rows: rowsIn(answer).map(asNow), asked: count, covers }));
  }

  /** What changes have made of other rows than their own. An answer that was asked for before doesn't show it. */
  let spreads: { since: number; make: (row: Row) => Row }[] = [];
  function spread(make: (row: Row) => Row) {
    spreads.push({ since: table.moment, make });
    const changed = [...table.told.values()].filter((row) => make(row) !== row);
    set(changed.reduce((next, row) => tellRow(next, row.id, make(row)), table));
  }

  /** Any answer tells more of them. */
  const put = (rows: Row[], asked = table.moment) => set(takeIn(table, { rows, asked, covers: () => false }));

  let resets = 0;
  /** What was asked for before a reset tells of what is nobody's business any more. */
  function untilReset(run?: RunSignal): RunSignal {
    const own = resets;
    return {
      get aborted() {
        return Boolean(run?.aborted) || own !== resets;
      },
    };
  }

  const retry = createRetry(() => reload());
  const reload = newestWins(async (signal) => {
    const run = untilReset(signal);
    const asked = moment();
    try {
      const answer = await source.load(run);
      if (run.aborted) return;
      if (answer !== undefined) take(answer, asked);
      set(table, { isLoaded: true, failure: null });
      retry.end();
    } catch (error) {
      if (run.aborted) return;
      set(table, { failure: errorText(error, source.failed) });
      retry.failed(error);
      return false;
    }
  });

  /** Shows what was known when the app ended. Whatever the server has said since is newer. */
  async function restore() {
    const account = accountSignal();
    const stored = await cache.read();
    if (stored && !account.aborted && knownAt === undefined) put(rowsIn(stored), 0);
  }

  async function read(id: string): Promise<Row | null> {
    try {
      const answer = await source.loadOne(id);
      const row = parse(answer);
      // What nobody can read isn't gone.
      if (!row && answer !== undefined) throw nonsense();
      return row;
    } catch (error) {
      if (isRefusal(error, 404)) return null;
      throw error;
    }
  }

  /** Fails as the call does. */
  const reloadOne = newestWins(async (signal, id: string) => {
    const run = untilReset(signal);
    const asked = table.moment;
    const row = await read(id);
    if (run.aborted) return;
    outdated.delete(id);
    if ((table.toldAt.get(id) ?? 0) <= asked) set(tellRow(table, id, row));
  });

  /** Rows of which the server has more to tell than is known here. */
  const outdated = new Set<string>();
  function lookAgain(id: string) {
    outdated.add(id);
    onceAnswered(() => reloadOne(id)).catch(() => {});
  }

  /** When the server last answered a change, by the row's id. */
  const answeredAt = new Map<string, number>();

  /** The server tells of a row by itself. News may come late: what can't be put in order is only a reason to ask. */
  function hear(value: unknown) {
    const row = parse(value);
    if (!row) return;
    const { id } = row;
    if (isChanging(id)) outdated.add(id);
    else if (clock.elapsed() - (answeredAt.get(id) ?? Number.NEGATIVE_INFINITY) < FRESH_MS) lookAgain(id);
    else set(tellRow(table, id, row));
  }

  /** Takes in the row that a call answers. News that came meanwhile may be newer. */
  async function hearFrom<T>(ask: () => Promise<T>): Promise<T> {
    const [run, asked] = [untilReset(), table.moment];
    const answer = await ask();
    const row = parse(answer);
    if (!row || run.aborted) return answer;
    const known = table.told.get(row.id);
    const isUnclear = (table.toldAt.get(row.id) ?? 0) > asked && keepSame(known, row) !== known;
    if (isUnclear) lookAgain(row.id);
    else set(tellRow(table, row.id, row));
    return answer;
  }

  return {
    store,
    table: () => table,
    set,
    parse,
    rowsIn,
    moment,
    take,
    put,
    spread,
    reload,
    restore,
    read,
    reloadOne,
    lookAgain,
    hear,
    hearFrom,

    /** The server has answered a change of the row, which may have another id since. */
    answered(id: string, now: string) {
      answeredAt.set(now, clock.elapsed());
      if (!isChanging(now) && outdated.delete(id)) lookAgain(now);
    },

    /** Nothing has been missed since the last answer. */
    isUpToDate(id: string): boolean {
      const row = table.told.get(id);
      const isKnown =
        knownAt !== undefined && knownAt >= onlineSince() && (!row || source.isKnown?.(row) !== false);
      // Whoever asked anew may have missed something, and hasn't been told it yet.
      return isOnline() && isKnown && store.getState().failure === null && !outdated.has(id);
    },

    /** Frees the memory of what nobody looks at. What is being changed stays. */
    forget(isUnneeded: (row: Row) => boolean) {
      const covers = (row: Row) => isUnneeded(row) && !isChanging(row.id);
      set(takeIn(table, { rows: [], asked: table.moment, covers }));
    },

    reset() {
      resets += 1;
      retry.end();
      cache.clear();
      answeredAt.clear();
      outdated.clear();
      knownAt = undefined;
      spreads = [];
      table = emptyTable(source.mark);
      store.setState(NOTHING, true);
    },
  };
}
