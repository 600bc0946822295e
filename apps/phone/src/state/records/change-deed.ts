// How a row is changed at the server, whichever id it has by then, and how anyone tells what has come of that.

import { isRefusal, OstrelApiError } from '@ruvo/client/calls/errors';
import { CHANGED_ELSEWHERE } from '#/state/connection/sure';
import type { Note } from './kept-changes';
import {
  type Answer,
  type ChangeRules,
  type Deed,
  isOther,
  isPress,
  keptBy,
  type Source,
  stampOf,
} from './rules';
import { isSame } from './same';
import { type Identified, tellRow } from './table';
import type { ToldRows } from './told-rows';

const DELETED_ELSEWHERE = 'This was deleted elsewhere.';

export function changeDeed<Row extends Identified, Wish extends object>(
  note: Note,
  rules: ChangeRules<Row, Wish>,
  source: Source<Row>,
  { table, set, parse, read }: ToldRows<Row>,
): Deed<Row> {
  const { apply, send } = rules;
  const { kin } = source;
  const wish = note.wish as Wish;
  const kept = keptBy(rules, wish);
  const madeFrom = () => note.from as Row | null;

  /** Asks for the row. Others may have given it another id, and its own to another row. */
  async function find(after: Row | null): Promise<Answer<Row>> {
    const [known, from] = [await read(note.id), madeFrom()];
    if (!kin || !from || (known && kin.isSame(from, known))) return known;
    const found = await kin.find({ wish, from, after, known, isOther: (row) => isOther(note, row, kin) });
    if (found && found.id !== note.id && kin.isSame(from, found)) {
      set(tellRow(tellRow(table(), note.id, known), found.id, found));
      note.id = found.id;
    }
    return found;
  }

  /** Whether somebody has changed it since the press, which may have arrived. */
  function isTakenBack(from: Row, found: Row) {
    const stamp = stampOf(source, from);
    return note.wasTried && isPress(kept) && Boolean(stamp && !isSame(from[stamp], found[stamp]));
  }

  async function look(): Promise<Answer<Row>> {
    const from = madeFrom();
    const after = from && apply(from, wish);
    const byWish = (row: Row) => (after ? Object.keys(wish).map((key) => row[key as keyof Row]) : row);
    const about = (row: Row) => (rules.about ? rules.about(row, wish) : byWish(row));
    const found = await find(after);
    if (!found) {
      if (found === undefined) throw new Error(CHANGED_ELSEWHERE);
      if (from && !after) return null;
      throw new OstrelApiError(404, 'not_found', DELETED_ELSEWHERE);
    }
    if (!from) return undefined;
    // What the change itself has made of it.
    if (found.id !== note.id && kin?.isSame(from, found) === false) return found;
    if (isSame(about(from), about(found))) {
      const wouldShow = !after || !isSame(about(from), about(after));
      if (wouldShow && isTakenBack(from, found)) throw new Error(CHANGED_ELSEWHERE);
      note.from = found;
      return undefined;
    }
    if (after && isSame(about(after), about(found))) return found;
    // Nobody can tell whose change came last.
    throw new Error(CHANGED_ELSEWHERE);
  }

  return {
    ...kept,
    onDone: () => rules.onDone?.(wish, note.id),
    isNew: false,
    overlay: {
      get id() {
        return note.id;
      },
      apply: (row) => row && apply(row, wish),
      isRow: kin && ((row) => note.from !== null && kin.isSame(note.from as Row, row)),
    },
    async send() {
      const answer = await send(note.id, wish).catch(async (error) => {
        if (!kin || !isRefusal(error, 404)) throw error;
        // It may have another id.
        const found = await look();
        return found === undefined ? send(note.id, wish) : found;
      });
      const from = madeFrom();
      return from && !apply(from, wish) ? null : (parse(answer) ?? undefined);
    },
    look,
  };
}
