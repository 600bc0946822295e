// Changes show at once and go to the server one after another, row by row. Whatever becomes of one, those that were made
// later stand.

import { isRefusal } from '@ruvo/client/calls/errors';
import { toast } from '#/design/overlays/toast';
import { accountSignal } from '#/state/account/account-signal';
import { errorText } from './error-text';
import type { RowKind } from './reduce';
import { forgetEdit, keepEdit, refuseEdit, renameEdits, type UnsavedEdit } from './unsaved-edits';

interface Edit<Row> {
  /** The row as it is after the change; null once it is gone. */
  apply: (row: Row | null) => Row | null;
  /** Gives what the server has made of the row, or nothing when it doesn’t say. `before` is what it last knew. */
  send: (id: string, before: Row | null) => Promise<Row | null | undefined>;
  /** What somebody wrote, as the request has it: it is kept if the server refuses. Null when they removed the row. */
  typed?: object | null;
  /** What somebody did without writing, as the request has it: it is done again if the app ends before the server has it. */
  deed?: object;
  /** Whoever asked for it offers it again once it is refused, so nothing of it is kept then. */
  isOffer?: boolean;
}

/** Where the rows of a kind stand. */
interface Place<Row> {
  /** Left out where nobody writes anything. */
  kind?: RowKind;
  shown: (id: string) => Row | null;
  /** As the server last knew it, while it is being changed. */
  known: (id: string) => Row | null;
  show: (id: string, row: Row | null) => void;
  confirm: (id: string, row: Row | null) => void;
  rollback: (id: string) => void;
  /** Nothing that is loaded changes a row while somebody else does. */
  reload: (id: string) => void;
}

interface Waiting<Row> extends Edit<Row> {
  /** What somebody wrote, until the server has it. */
  kept: UnsavedEdit | null;
  settle: (outcome: Outcome<Row>) => void;
}

/** Null when the change was refused, or its account has ended. */
type Outcome<Row> = { row: Row | null } | null;

interface Line<Row> {
  account: AbortSignal;
  id: string;
  edits: Waiting<Row>[];
}

export function createEditLines<Row extends object>(place: Place<Row>) {
  const lines = new Map<string, Line<Row>>();
  const idOf = (row: Row | null) => (row && 'id' in row ? String(row.id) : null);

  async function work(line: Line<Row>) {
    const { account, edits } = line;
    for (let edit = edits[0]; edit; edit = edits[0]) {
      const answer = await edit.send(line.id, place.known(line.id)).then(
        (row) => ({ row }),
        (error: unknown) => ({ error }),
      );
      if (account.aborted) break;
      edits.shift();
      edit.settle('error' in answer ? refuse(line, edit, answer.error) : accept(line, edit, answer.row));
      if (edits.length > 0) place.show(line.id, applyAll(edits, place.shown(line.id)));
    }
    if (lines.get(line.id) === line) lines.delete(line.id);
    if (!account.aborted) place.reload(line.id);
    for (const { settle } of edits) settle(null);
  }

  function accept(line: Line<Row>, edit: Waiting<Row>, answer: Row | null | undefined): Outcome<Row> {
    const row = answer === undefined ? edit.apply(place.known(line.id)) : answer;
    place.confirm(line.id, row);
    if (edit.kept) forgetEdit(edit.kept);
    const id = idOf(row) ?? line.id;
    if (id !== line.id) {
      if (line.edits.some(({ kept }) => kept)) renameEdits(line.id, id);
      lines.delete(line.id);
      lines.set(id, line);
      line.id = id;
    }
    return { row };
  }

  function refuse({ id, edits }: Line<Row>, edit: Waiting<Row>, error: unknown): null {
    const isNew = place.known(id) === null;
    const isUnwanted = edits.some(({ typed }) => typed === null);
    // Without its row, nothing that was to follow can be done.
    const lost = isNew || isRefusal(error, 404) ? edits.splice(0) : [];
    if (isNew || isRefusal(error, 404)) place.confirm(id, null);
    else place.rollback(id);
    for (const { settle } of lost) settle(null);
    const isOfferedAgain = edit.isOffer && lost.length === 0;
    const why = errorText(error);
    for (const { kept } of [edit, ...lost]) {
      if (kept && (isUnwanted || isOfferedAgain || kept.isDeed)) forgetEdit(kept);
      else if (kept) refuseEdit(kept, why);
    }
    if (!isUnwanted) toast(why, 'alert-circle');
    return null;
  }

  return function change(id: string, edit: Edit<Row>): Promise<Outcome<Row>> {
    const account = accountSignal();
    const shown = place.shown(id);
    const current = idOf(shown) ?? id;
    place.show(current, edit.apply(shown));
    const { kind } = place;
    const typed = edit.typed ?? edit.deed;
    const isDeed = edit.deed !== undefined;
    const kept =
      kind && typed ? keepEdit({ kind, id: current, isNew: !shown && !isDeed, typed, isDeed }) : null;
    return new Promise((settle) => {
      const waiting = { ...edit, kept, settle };
      const known = lines.get(current);
      if (known?.account === account) return void known.edits.push(waiting);
      const line = { account, id: current, edits: [waiting] };
      lines.set(current, line);
      void work(line);
    });
  };
}

const applyAll = <Row>(edits: readonly Edit<Row>[], row: Row | null) =>
  edits.reduce((changed, edit) => edit.apply(changed), row);
