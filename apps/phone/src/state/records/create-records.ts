// Rows that the server keeps and people change here: `told-rows` has what the server says of them, and `row-changes` what
// people do to them.

import { useCallback } from 'react';
import { accountSignal } from '#/state/account/account-signal';
import { useSelected } from '#/state/useSelected';
import { createRowChanges } from './row-changes';
import type { Source } from './rules';
import { firstId, type Identified, idNow, rowOf, tellRow } from './table';
import { createToldRows, type RecordsState } from './told-rows';

export function createRecords<Row extends Identified>(source: Source<Row>) {
  const told = createToldRows(source);
  const changes = createRowChanges(source, told);
  const { store, table, set, reload, restore } = told;
  const find = (id: string) => rowOf(table(), id);
  return {
    get: store.getState,
    subscribe: store.subscribe,
    use: <T>(select: (state: RecordsState<Row>) => T): T => useSelected(store, select),
    /** Also by the id that the row had before the server gave it one. */
    find,
    useRow: (id: string | null | undefined): Row | undefined =>
      useSelected(
        store,
        useCallback(() => (id ? find(id) : undefined), [id]),
      ),
    firstId: (id: string) => firstId(table(), id),
    /** The id by which the server knows a row, once it does. Null for one that has come to nothing. */
    serverId(id: string): Promise<string | null> {
      const account = accountSignal();
      return new Promise((resolve) => {
        const check = () => {
          const now = idNow(table(), id);
          const isKnown = table().told.has(now);
          if (!isKnown && table().shown.has(now)) return;
          stop();
          if (!account.aborted) resolve(isKnown ? now : null);
        };
        const stop = store.subscribe(check);
        check();
      });
    },
    /** Never fails: the state says why. */
    reload,
    reloadOne: told.reloadOne,
    moment: told.moment,
    take: told.take,
    forget: told.forget,
    hear: told.hear,
    hearFrom: told.hearFrom,
    hearGone: (id: string) => set(tellRow(table(), id, null)),
    /** It has changed, and the server doesn't say how. */
    hearOf: told.lookAgain,
    creation: changes.creation,
    change: changes.change,
    /** Shows what was cached, and loads nothing. */
    restore,
    /** After a sign-in, and when the app returns. */
    async start() {
      await Promise.all([restore(), reload(), changes.resume()]);
    },
    /** The account has ended, or what they belonged to. */
    reset() {
      changes.reset();
      told.reset();
    },
  };
}
