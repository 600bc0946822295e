// The calendar, the todos and the automations as every screen reads them. Only `dispatch` changes them.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { cacheStore } from '#/state/storage/local-stores';
import { useSelected } from '#/state/useSelected';
import { reduce, type TimeAction } from './reduce';
import { hydrate, snapshot } from './snapshot';
import { EMPTY_TIME, type TimeState } from './time-state';

const CACHE_KEY = 'ruvo.time.v1';
/** Changes come in bursts, and one save serves them all. */
const SAVE_WAIT_MS = 800;
/** Nothing is loaded before. */
const READ_LIMIT_MS = 2500;

const store = createStore<TimeState>(() => EMPTY_TIME);

export const getTime = store.getState;

/** Returns what ends it. */
export const onTimeChange = (listener: (state: TimeState) => void): (() => void) => store.subscribe(listener);

/** Wrap a selector that depends on something else, such as an id, in `useCallback`. */
export const useTime = <T>(select: (state: TimeState) => T): T => useSelected(store, select);

let cancelSave = () => {};

export function dispatch(action: TimeAction) {
  store.setState(reduce(getTime(), action), true);
  cancelSave();
  const account = accountSignal();
  cancelSave = clock.after(SAVE_WAIT_MS, () => {
    if (!account.aborted) void cacheStore.set(CACHE_KEY, snapshot(getTime()));
  });
}

let restored: Promise<void> | null = null;

/** Shows what was known at the last run of the app, unless something newer is there. Settles once that is decided. */
export const hydrateTime = (): Promise<void> => (restored ??= restore());

async function restore() {
  const account = accountSignal();
  const stored = await withTimeLimit(clock, READ_LIMIT_MS, () => cacheStore.get(CACHE_KEY)).catch(() => null);
  if (!account.aborted && getTime() === EMPTY_TIME) store.setState(hydrate(stored), true);
}

/** The account has ended. */
export function resetTime() {
  cancelSave();
  restored = null;
  store.setState(EMPTY_TIME, true);
}
