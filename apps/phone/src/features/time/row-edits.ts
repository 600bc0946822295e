import { isRefusal } from '@ruvo/client/calls/errors';
import { accountSignal } from '#/state/account/account-signal';
import { createEditLines } from './edit-lines';
import type { RowKind, RowKinds, TimeAction } from './reduce';
import { isSame, sureRequest, whatArrived } from './sure-request';
import type { Pending, Rows, TimeState } from './time-state';
import { dispatch, getTime, onTimeChange } from './time-store';

interface Place<Row> {
  rows: (state: TimeState) => Rows<Row>;
  pending: (state: TimeState) => Pending<Row>;
  rowOf: (state: TimeState, id: string) => Row | undefined;
  /** Asks the server for one of them. */
  read: (id: string) => Promise<Row | undefined>;
  /** Asks for them all anew, soon. */
  reload: (id: string) => void;
}

interface Creation<Row> {
  send: () => Promise<Row>;
  /** Asks the server for all rows that look like the draft. */
  find: (draft: Row) => Promise<Row[]>;
  typed: object;
  isOffer?: boolean;
}

interface Change<Row> {
  apply: (row: Row) => Row;
  /** The parts of the row that it changes. Left out when doing it twice does no harm. */
  about?: (row: Row) => unknown;
  send: (id: string) => Promise<Row | undefined>;
  /** Asks the server for the row as it is after the change, if that may have given it another id. */
  findChanged?: (row: Row) => Promise<Row | undefined>;
  /** What somebody wrote, as the request has it. */
  typed?: object;
  /** What they did without writing. */
  deed?: object;
}

/** What people do to the rows of one kind. None of it fails: who made a change is told when it was refused. */
export function createRowEdits<Kind extends RowKind>(kind: Kind, place: Place<RowKinds[Kind]>) {
  type Row = RowKinds[Kind];
  const { rows, pending, rowOf, read, reload } = place;
  const edit = createEditLines<Row>({
    kind,
    shown: (id) => rowOf(getTime(), id) ?? null,
    known: (id) => pending(getTime()).get(id) ?? null,
    show: (id, row) => dispatch({ t: `${kind}.optimistic`, id, row } as TimeAction),
    confirm: (id, row) => dispatch({ t: `${kind}.confirm`, id, row } as TimeAction),
    rollback: (id) => dispatch({ t: `${kind}.rollback`, id } as TimeAction),
    reload,
  });

  /** What was created here: each row stands for one draft, however alike they are. */
  const created = new Set<string>();

  return {
    /** Gives the row as the server made it, or null. */
    async create(draft: Row, { send, find, ...more }: Creation<Row>): Promise<Row | null> {
      const known = rows(getTime());
      const outcome = await edit(draft.id, {
        ...more,
        apply: () => draft,
        async send() {
          const look = async () => (await find(draft)).find(({ id }) => !known.has(id) && !created.has(id));
          const row = await sureRequest(send, look);
          created.add(row.id);
          return row;
        },
      });
      return outcome?.row ?? null;
    },

    /** Gives the row as the server has it now, or null. */
    async change(row: Row, { apply, about, send, findChanged, ...more }: Change<Row>): Promise<Row | null> {
      // Cards and links show rows that the phone holds no more.
      if (!rowOf(getTime(), row.id)) dispatch({ t: `${kind}.upsert`, row } as TimeAction);
      const outcome = await edit(row.id, {
        apply: (now) => now && apply(now),
        send: (id, before) =>
          sureRequest(
            () => send(id),
            async () => {
              if (!before || !about) return void (await read(id));
              const after = apply(before);
              const found = await read(id).catch(async (error) => {
                const changed = isRefusal(error, 404) && (await findChanged?.(after));
                if (changed) return changed;
                throw error;
              });
              return whatArrived(found, { before, after, about });
            },
          ),
        ...more,
      });
      return outcome?.row ?? null;
    },

    /** Gives whether it is gone. */
    async remove({ id }: Row, send: (id: string) => Promise<unknown>, deed?: object): Promise<boolean> {
      const outcome = await edit(id, {
        apply: () => null,
        send: (now) =>
          sureRequest(
            () => send(now),
            async () => void (await read(now)),
          ).then(() => null, nullWhenGone),
        typed: null,
        deed,
      });
      return outcome !== null;
    },

    /** Gives the id of the row, if the server has it as it was written. */
    async findSaved(id: string, typed: object): Promise<string | undefined> {
      const found = await read(id).catch(nullWhenGone);
      return found && isSame(typed, found) ? id : undefined;
    },

    /** The id by which the server knows a row, once it does. Null for one that has come to nothing. */
    serverId(id: string): Promise<string | null> {
      const account = accountSignal();
      return new Promise((resolve) => {
        const check = (state: TimeState) => {
          const row = rowOf(state, id);
          if (row && pending(state).get(row.id) === null) return;
          stop();
          // Nothing that waits for it may go on for the next account.
          if (!account.aborted) resolve(row?.id ?? null);
        };
        const stop = onTimeChange(check);
        check(getTime());
      });
    },
  };
}

function nullWhenGone(error: unknown): null {
  if (isRefusal(error, 404)) return null;
  throw error;
}
