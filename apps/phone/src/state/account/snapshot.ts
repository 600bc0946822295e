// The account as it was last known, kept on the device: the next start shows its chats before any server answers.

import { isPlainRecord, isText, type JsonRecord, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { cacheStore } from '#/state/storage/local-stores';
import { accountSignal } from './account-signal';
import { getState, type StorePatch, type StoreState, subscribe } from './account-store';

const SNAPSHOT_KEY = 'ostrel.cache.v2';
const FORMER_KEY = 'ostrel.cache.v1';

const RECORDS = ['user', 'instance', 'settings', 'paymentsConfig', 'engine'] as const;
const LISTS = ['sessions', 'connections', 'credentialRequests', 'payments', 'paymentMethods'] as const;
const FIELDS = [...RECORDS, ...LISTS] satisfies (keyof StoreState)[];

/** Changes come in bursts, and one save serves them all. */
const SAVE_WAIT_MS = 300;
const READ_LIMIT_MS = 2500;
const SESSIONS_MAX = 50;
const PAYMENTS_MAX = 100;

/** Leaves out what is damaged, or what another version of the app wrote in its own way. */
function readable(stored: JsonRecord): StorePatch {
  const records = RECORDS.filter((field) => isPlainRecord(stored[field]));
  const lists = LISTS.filter((field) => Array.isArray(stored[field]));
  return Object.fromEntries([
    ...records.map((field) => [field, stored[field]]),
    ...lists.map((field) => [field, listOf(stored[field]).filter(isItem)]),
  ]);
}

function isItem(value: unknown): boolean {
  const { id, title } = recordOf(value);
  return isText(id) && typeof (title ?? '') === 'string';
}

/** Null when there is none, or when it takes too long to wait for. */
export function readSnapshot(): Promise<StorePatch | null> {
  void cacheStore.remove(FORMER_KEY);
  return new Promise((resolve) => {
    const cancel = clock.after(READ_LIMIT_MS, () => resolve(null));
    void cacheStore.get(SNAPSHOT_KEY).then((stored) => {
      cancel();
      resolve(isPlainRecord(stored) ? readable(stored) : null);
    });
  });
}

let cancelSave = () => {};

subscribe((state, before) => {
  if (!state.signedIn || FIELDS.every((field) => state[field] === before[field])) return;
  cancelSave();
  const account = accountSignal();
  cancelSave = clock.after(SAVE_WAIT_MS, () => {
    if (!account.aborted) void saveSnapshot();
  });
});

function saveSnapshot(): Promise<void> {
  const state = getState();
  return cacheStore.set(SNAPSHOT_KEY, {
    ...Object.fromEntries(FIELDS.map((field) => [field, state[field]])),
    sessions: state.sessions.slice(0, SESSIONS_MAX),
    payments: state.payments.slice(0, PAYMENTS_MAX),
  });
}
