import { accountSignal } from '#/state/account/account-signal';
import { debounced } from '#/state/debounced';
import { cacheStore } from '#/state/storage/local-stores';
import type { Rows } from './table';

/** Changes come in bursts, and one save serves them all. */
const SAVE_WAIT_MS = 800;

/** Keeps the rows that `choose` gives on the device, until the next start. */
export function createRowCache<Row>(name: string, choose?: (rows: Row[]) => Row[]) {
  const key = `ruvo.${name}.v1`;
  let latest: Rows<Row> = new Map();
  const saveSoon = debounced(SAVE_WAIT_MS, () => {
    if (choose && !accountSignal().aborted) void cacheStore.set(key, choose([...latest.values()]));
  });
  return {
    read: async (): Promise<unknown> => (choose ? cacheStore.get(key) : null),
    save(rows: Rows<Row>) {
      latest = rows;
      saveSoon();
    },
    clear() {
      saveSoon.cancel();
      if (choose) void cacheStore.remove(key);
    },
  };
}
