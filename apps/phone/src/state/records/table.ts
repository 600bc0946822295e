// The rows of one kind: as the server last told them, and over them what people have changed here and the server hasn't
// confirmed. So no answer that comes late takes a change back, and a refusal takes back nothing else.

import { keepSame } from '#/state/keep-same';

export type Rows<Row> = ReadonlyMap<string, Row>;

export interface Identified {
  id: string;
}

/** A change that the server hasn't confirmed. */
export interface Overlay<Row> {
  /** As whoever changed it knew the row: the server may have given it another id since. */
  id: string;
  /** Gives the row as it is after the change; null is a row that isn't there. */
  apply: (row: Row | null) => Row | null;
  /** Of a new row: whether the server's row is the same thing, loaded before its creation was answered. */
  isTwin?: (row: Row) => boolean;
  /** Of a row that may get another id unseen: whether this is it. */
  isRow?: (row: Row) => boolean;
}

export interface Table<Row> {
  shown: Rows<Row>;
  told: Rows<Row>;
  /** Counts what answers and news have told. */
  moment: number;
  /** By id: the moment of the latest. Whatever was asked for before that tells nothing new of the row. */
  toldAt: Rows<number>;
  /** Oldest first. */
  overlays: readonly Overlay<Row>[];
  /** The ids that the server has given to rows, by those that they had here. */
  renamed: Rows<string>;
  /** Marks a row that is being changed. */
  mark: (row: Row) => Row;
}

export const emptyTable = <Row>(mark = (row: Row) => row): Table<Row> => ({
  shown: new Map(),
  told: new Map(),
  moment: 0,
  toldAt: new Map(),
  overlays: [],
  renamed: new Map(),
  mark,
});

/** An id that a row once had may be that of another one by now. */
export const idNow = ({ renamed, told }: Pick<Table<unknown>, 'renamed' | 'told'>, id: string) =>
  told.has(id) ? id : (renamed.get(id) ?? id);

/** By which id the changed row is known. */
export function idOf<Row extends Identified>(table: Table<Row>, { id, isRow }: Overlay<Row>): string {
  const now = idNow(table, id);
  const known = table.told.get(now);
  if (!isRow || (known && isRow(known))) return now;
  return [...table.told.values()].find(isRow)?.id ?? now;
}

/** By it, a screen keeps hold of a row that is being created. */
export const firstId = ({ renamed, told }: Pick<Table<unknown>, 'renamed' | 'told'>, id: string) =>
  [...renamed].find(([first, now]) => now === id && !told.has(first))?.[0] ?? id;

export const rowOf = <Row>(table: Table<Row>, id: string): Row | undefined =>
  table.shown.get(idNow(table, id));

/** Works out what is shown. Rows that say the same as before stay the same objects. */
function show<Row extends Identified>(table: Table<Row>, before: Rows<Row>): Table<Row> {
  const { told, overlays } = table;
  if (overlays.length === 0) return { ...table, shown: told };
  const shown = new Map(told);
  for (const { isTwin } of overlays) {
    const twin = isTwin && [...shown.values()].find(isTwin);
    if (twin) shown.delete(twin.id);
  }
  for (const overlay of overlays) {
    const id = idOf(table, overlay);
    const row = overlay.apply(shown.get(id) ?? null);
    if (row) shown.set(id, keepSame(before.get(id), table.mark(row)));
    else shown.delete(id);
  }
  return { ...table, shown };
}

function withTold<Row extends Identified>(
  table: Table<Row>,
  changes: readonly (readonly [id: string, row: Row | null])[],
): Table<Row> {
  const [told, toldAt] = [new Map(table.told), new Map(table.toldAt)];
  const moment = table.moment + 1;
  for (const [id, row] of changes) {
    toldAt.set(id, moment);
    if (row) told.set(id, keepSame(told.get(id), row));
    else told.delete(id);
  }
  return { ...table, told, toldAt, moment };
}

/** An answer, or news, tells how a row is now; null when it is gone. */
export const tellRow = <Row extends Identified>(table: Table<Row>, id: string, row: Row | null): Table<Row> =>
  show(withTold(table, [[id, row]]), table.shown);

interface Loaded<Row> {
  rows: readonly Row[];
  /** The table's moment when they were asked for. */
  asked: number;
  /** Whether the answer would have held the row if it were still there. */
  covers?: (row: Row) => boolean;
}

export function takeIn<Row extends Identified>(
  table: Table<Row>,
  { rows, asked, covers = () => true }: Loaded<Row>,
): Table<Row> {
  const { told, toldAt } = table;
  const isNewerHere = (id: string) => (toldAt.get(id) ?? 0) > asked;
  const next = new Map([...told].filter(([id, row]) => isNewerHere(id) || !covers(row)));
  for (const row of rows) if (!isNewerHere(row.id)) next.set(row.id, keepSame(told.get(row.id), row));
  const isSame = next.size === told.size && [...next].every(([id, row]) => told.get(id) === row);
  return isSame ? table : show({ ...table, told: next }, table.shown);
}

export const layOver = <Row extends Identified>(table: Table<Row>, overlay: Overlay<Row>): Table<Row> =>
  show({ ...table, overlays: [...table.overlays, overlay] }, table.shown);

const without = <Row>(table: Table<Row>, ...gone: Overlay<Row>[]) => ({
  ...table,
  overlays: table.overlays.filter((overlay) => !gone.includes(overlay)),
});

/** The server has taken the change: this is the row now, perhaps by another id, or it is gone. */
export function confirm<Row extends Identified>(
  table: Table<Row>,
  overlay: Overlay<Row>,
  row: Row | null,
): Table<Row> {
  const id = idNow(table, overlay.id);
  const next = without(table, overlay);
  if (!row || row.id === id) return show(withTold(next, [[id, row]]), table.shown);
  const told = withTold(next, [
    [id, null],
    // News of it by that id may have overtaken the answer.
    [row.id, next.told.get(row.id) ?? row],
  ]);
  const renamed = new Map(
    [...table.renamed, [id, row.id] as const].map(([from, to]) => [from, to === id ? row.id : to] as const),
  );
  return show({ ...told, renamed }, new Map([...table.shown, [row.id, table.shown.get(id) ?? row]]));
}

/** The changes have come to nothing. */
export const takeBack = <Row extends Identified>(
  table: Table<Row>,
  ...overlays: Overlay<Row>[]
): Table<Row> => show(without(table, ...overlays), table.shown);
