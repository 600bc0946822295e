// How a feature describes its rows, and what people do to them.

import type { RunSignal } from '#/state/account/newest-wins';
import type { Note } from './kept-changes';
import type { Identified, Overlay } from './table';

/** Rows that may change together, and get other ids by that. Whoever keeps such rows knows which is which. */
export interface Kin<Row> {
  /** Names them all. What people do to them goes out in the order in which they did it. */
  nameOf: (row: Row) => string;
  /** Whether it is the one that it was, by whichever id. */
  isSame: (was: Row, now: Row) => boolean;
  /** Whether its id may have become that of several. Then it is looked at before each change, however fresh it is. */
  mayBecomeMany: (row: Row) => boolean;
  /** Names those that could later be taken for it. They are noted as `alike` with each change of the row. */
  alikeIn: (others: Iterable<Row>, row: Row) => string[];
  /** Looks for the row of a change where its id doesn't name it any more, also as the change has made it. */
  find: (change: Sought<Row>) => Promise<Answer<Row>>;
  /** Where a change reaches others too: gives another one as it is once `from` has become `now`. */
  spread: (wish: object) => ((other: Row, from: Row, now: Row) => Row) | undefined;
}

export interface Sought<Row> extends Pick<Note, 'wish'> {
  /** As it was when somebody changed it. */
  from: Row;
  /** As it is after the change; null when that removes it. */
  after: Row | null;
  /** What has its id now. */
  known: Row | null;
  /** Whether a row is none of those that it could be. */
  isOther: (row: Row) => boolean;
}

/** It was there beside the row when that was changed, or is what came of another change. */
export const isOther = <Row extends Identified>({ alike }: Note, row: Row, kin?: Kin<Row>): boolean =>
  alike?.some((name) => name === row.id || name === kin?.nameOf(row)) === true;

export interface Source<Row> {
  /** What people change is kept under this name. */
  name: string;
  /** Reads a row from outside; null for what is none. */
  parse: (value: unknown) => Row | null;
  /** Where lists and news tell less of a row than `loadOne`: adds what is known of it. */
  merge?: (row: Row, known: Row) => Row;
  /** Asks for all of them. Where they come in parts, it hands each to `take`, unless the run is over, and gives nothing. */
  load: (run: RunSignal) => Promise<unknown>;
  /** Says that they couldn't be loaded where nobody knows why. */
  failed?: string;
  /** Asks for one. Undefined, or a refusal with 404, says that it is gone. */
  loadOne: (id: string) => Promise<unknown>;
  /** Of rows that come in parts: whether those around this one have been loaded, and are still up to date. */
  isKnown?: (row: Row) => boolean;
  kin?: Kin<Row>;
  /**
   * Names what tells that a row was changed. By that, a press that may have arrived gives way to whoever has taken it back
   * since, and null stands for rows that don't tell: there it gives way once it is old. Without it, presses are repeated.
   */
  changedAt?: keyof Row | null;
  /** Marks a row on whose change the server hasn't answered. */
  mark?: (row: Row) => Row;
  /** Chooses those that the phone keeps: the next start shows them before any answer comes. */
  cached?: (rows: Row[]) => Row[];
  /** Hears why a change came to nothing that the end of the app had cut off: whoever made it waits for it no more. */
  onLost?: (error: unknown, change: Note) => void;
}

interface Rules<Wish> {
  /** Somebody wrote it: if it can't be saved, it is given back to them. */
  isWritten?: boolean | ((wish: Wish) => boolean);
  /** What was only pressed also reaches the server when the app ends before that. What was written always does. */
  outlives?: boolean;
  /** Hears once the server has it, also when the app has ended before that. */
  onDone?: (wish: Wish, id: string) => void;
}

/** What tells whether this row was changed: one of several also changes with the others. */
export const stampOf = <Row>({ kin, changedAt }: Source<Row>, row: Row) =>
  kin?.mayBecomeMany(row) === false ? undefined : changedAt;

/** Nobody has written anything. */
export const isPress = ({ isWritten, isKept }: ReturnType<typeof keptBy>) => isKept && !isWritten;

export function keptBy<Wish>({ isWritten = false, outlives = false }: Rules<Wish>, wish: Wish) {
  const wasWritten = typeof isWritten === 'function' ? isWritten(wish) : isWritten;
  return { isWritten: wasWritten, isKept: wasWritten || outlives };
}

export interface CreationRules<Row, Wish> extends Rules<Wish> {
  /** The row as it shows until the server has answered, with an id of its own. */
  draft: (wish: Wish) => Row;
  send: (wish: Wish) => Promise<unknown>;
  isTwin: (draft: Row, row: Row) => boolean;
  /** Asks for the rows among which the new one would be. */
  near: (draft: Row) => Promise<unknown>;
}

export interface ChangeRules<Row, Wish> extends Rules<Wish> {
  /** The row as it is after the change; null when that removes it. */
  apply: (row: Row, wish: Wish) => Row | null;
  /** Gives what the server has made of the row, or nothing when it doesn't say. */
  send: (id: string, wish: Wish) => Promise<unknown>;
  /** The parts of the row that it changes. Without it, those that the wish names; all of a row that it removes. */
  about?: (row: Row, wish: Wish) => unknown;
}

/** What the server says of a row: null when it is gone, undefined when it doesn't say. */
export type Answer<Row> = Row | null | undefined;

/** How a change is made, whenever that is. */
export interface Deed<Row> {
  overlay: Overlay<Row>;
  isNew: boolean;
  isWritten: boolean;
  isKept: boolean;
  onDone: () => void;
  /** Awaited before it is first sent. */
  prepare?: () => Promise<void>;
  send: () => Promise<Answer<Row>>;
  look: () => Promise<Answer<Row>>;
}

/** A change on its way to the server. */
export interface Change<Row> extends Deed<Row> {
  note: Note;
  seenAt: number | null;
  /** Settles once it is known what has come of it. */
  isOver: Promise<unknown>;
  /** One before it has come to nothing, and it with that. */
  isDropped?: boolean;
}
