// The rows of one kind, of which some are being changed.

import { keepSame } from '#/state/keep-same';
import type { Pending, Rows } from './time-state';

export interface Table<Row> {
  rows: Rows<Row>;
  pending: Pending<Row>;
}

interface Named {
  id: string;
}

export const withRow = <Value>(map: Rows<Value>, id: string, value: Value): Rows<Value> =>
  new Map(map).set(id, value);

function without<Value>(map: Rows<Value>, id: string): Rows<Value> {
  const others = new Map(map);
  others.delete(id);
  return others;
}

/** Shows a change, or a row as gone. What the server last knew stays at hand, however many changes follow. */
export function showChange<Row extends object>(
  { rows, pending }: Table<Row>,
  id: string,
  after: Row | null,
): Table<Row> {
  const before = pending.get(id);
  return {
    rows: after ? withRow(rows, id, { ...after, syncState: 'pending' }) : without(rows, id),
    pending: withRow(pending, id, before === undefined ? (rows.get(id) ?? null) : before),
  };
}

/** The server has answered: this is the row now, perhaps by another id, or it is gone. */
export function confirmChange<Row extends Named>(
  { rows, pending }: Table<Row>,
  id: string,
  row: Row | null,
): Table<Row> {
  const others = without(rows, id);
  return { rows: row ? withRow(others, row.id, row) : others, pending: without(pending, id) };
}

/** Puts back what the server last knew. */
export function takeBack<Row extends Named>(table: Table<Row>, id: string): Table<Row> {
  const before = table.pending.get(id);
  return before === undefined ? table : confirmChange(table, id, before);
}

interface Loaded<Row> {
  rows: readonly Row[];
  /** Whether the answer would have held the row if it were still there. */
  covers: (row: Row) => boolean;
  /** Whether something newer is known of it. */
  isNewer: (id: string) => boolean;
  /** Whether both are the same thing: the row may have been loaded before its creation was answered. */
  isTwin?: (draft: Row, row: Row) => boolean;
}

/** Takes in what was loaded. Rows that somebody is changing stay, and so does every object that says the same. */
export function takeIn<Row extends Named>(
  { rows, pending }: Table<Row>,
  { rows: loaded, covers, isNewer, isTwin = () => false }: Loaded<Row>,
): Rows<Row> {
  const isOurs = (id: string) => pending.has(id) || isNewer(id);
  const drafts = [...pending].flatMap(([id, before]) => (before ? [] : (rows.get(id) ?? [])));
  const next = new Map([...rows].filter(([id, row]) => isOurs(id) || !covers(row)));
  for (const row of loaded) {
    if (isOurs(row.id) || (!rows.has(row.id) && drafts.some((draft) => isTwin(draft, row)))) continue;
    next.set(row.id, keepSame(rows.get(row.id), row));
  }
  const isSame = next.size === rows.size && [...next].every(([id, row]) => rows.get(id) === row);
  return isSame ? rows : next;
}
