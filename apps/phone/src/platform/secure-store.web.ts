// Browsers have no secure storage. Secrets get a database of their own: a sign-out empties the plain storage, and the
// key by which servers know this device must outlive it.

import type { KeyValueStore } from '@ruvo/client/client-options';

const DATABASE = 'ruvo';
const TABLE = 'secrets';

let opened: Promise<IDBDatabase> | undefined;

export const secureStore: KeyValueStore = {
  get: async (key) => (await run<string | undefined>('readonly', (table) => table.get(key))) ?? null,
  set: async (key, value) => void (await run('readwrite', (table) => table.put(value, key))),
  delete: async (key) => void (await run('readwrite', (table) => table.delete(key))),
};

/** Settles once the change is on disk, not when it was taken. */
async function run<T>(mode: IDBTransactionMode, ask: (table: IDBObjectStore) => IDBRequest): Promise<T> {
  const database = await (opened ??= open());
  return new Promise<T>((resolve, reject) => {
    const transaction = database.transaction(TABLE, mode);
    const request = ask(transaction.objectStore(TABLE));
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error);
  });
}

function open(): Promise<IDBDatabase> {
  const forget = () => {
    opened = undefined;
  };
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
    request.onsuccess = () => {
      // The browser may close it, when the user clears the site's data for one.
      request.result.onclose = forget;
      resolve(request.result);
    };
    request.onerror = () => {
      forget();
      reject(request.error);
    };
  });
}
