// The account as it was last known, kept on the device: the next start shows its chats before any server answers.

import { isRecord } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { cacheStore } from '#/state/storage/local-stores';
import { accountSignal } from './account-signal';
import { getState, type StorePatch, type StoreState, subscribe } from './account-store';

const SNAPSHOT_KEY = 'ostrel.cache.v2';
const FORMER_KEY = 'ostrel.cache.v1';

const FIELDS = [
  'user',
  'instance',
  'settings',
  'sessions',
  'connections',
  'credentialRequests',
  'payments',
  'paymentMethods',
  'paymentsConfig',
  'engine',
] as const satisfies (keyof StoreState)[];

/** Changes come in bursts, and one save serves them all. */
const SAVE_WAIT_MS = 300;
const READ_LIMIT_MS = 2500;
const SESSIONS_MAX = 50;
const PAYMENTS_MAX = 100;

const pick = (state: StorePatch): StorePatch =>
  Object.fromEntries(FIELDS.filter((field) => field in state).map((field) => [field, state[field]]));

/** Null when there is none, or when it takes too long to wait for. */
export function readSnapshot(): Promise<StorePatch | null> {
  void cacheStore.remove(FORMER_KEY);
  return new Promise((resolve) => {
    const cancel = clock.after(READ_LIMIT_MS, () => resolve(null));
    void cacheStore.get(SNAPSHOT_KEY).then((stored) => {
      cancel();
      resolve(isRecord(stored) ? pick(stored) : null);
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
  const { sessions, payments, ...rest } = getState();
  return cacheStore.set(SNAPSHOT_KEY, {
    ...pick(rest),
    sessions: sessions.slice(0, SESSIONS_MAX),
    payments: payments.slice(0, PAYMENTS_MAX),
  });
}
