// Whether the app can reach its server. True until something says otherwise; after that, true again only once the server
// has answered.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { every } from '@ruvo/client/clock';
import { isNearbyHost, parseAddress } from '@ruvo/client/servers/server-address';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { inForeground, onForegroundChange } from '#/platform/foreground';
import { httpFetch } from '#/platform/http';
import { type NetworkState, networkState, onNetworkChange } from '#/platform/network';
import { API_URL } from './server-choice';

const CHECK_MS = 5000;
const PROBE_LIMIT_MS = 4000;

const store = createStore(() => true);

export const isOnline = store.getState;
let backAt = Number.NEGATIVE_INFINITY;

/** When the app last came back online, as `clock.elapsed()` has it. What was known before that may be outdated. */
export const onlineSince = () => backAt;

export function setOnline(online: boolean) {
  if (online && !isOnline()) backAt = clock.elapsed();
  store.setState(online, true);
}
export const markOnline = () => setOnline(true);
export const markOffline = () => setOnline(false);
export const subscribeOnline = (listener: () => void): (() => void) => store.subscribe(listener);
export const useOnline = (): boolean => useStore(store);

/** Keeps the flag current. Returns a function that stops it. */
export function startNetWatch(): () => void {
  /** The network may change while an answer is under way, so only the latest check counts. */
  let latest: object | null = {};

  async function check(state?: NetworkState) {
    if (!latest) return;
    const current = {};
    latest = current;
    const { connected, reachable } = state ?? (await networkState().catch((): NetworkState => ({})));
    if (latest !== current) return;
    const cutOff = connected === false || reachable === false;
    if (cutOff && !isServerNearby()) return markOffline();
    if (!cutOff && isOnline()) return;
    const answered = await probe();
    if (latest === current) setOnline(answered);
  }

  void check();
  const ends = [
    every(clock, CHECK_MS, () => !isOnline() && inForeground() && void check()),
    onNetworkChange((state) => void check(state)),
    onForegroundChange((foreground) => foreground && void check()),
  ];
  return () => {
    latest = null;
    for (const end of ends) end();
  };
}

/** Asks the server itself while the app counts as offline. */
export async function reachable(): Promise<boolean> {
  if (isOnline()) return true;
  const answered = await probe();
  if (answered) markOnline();
  return answered;
}

/** A server on this machine or network may answer although there is no internet. */
const isServerNearby = () => isNearbyHost(parseAddress(API_URL)?.hostname ?? '');

/** Any answer counts, except that of a broken server. */
async function probe(): Promise<boolean> {
  if (!API_URL) return true;
  try {
    const { status } = await withTimeLimit(clock, PROBE_LIMIT_MS, (signal) =>
      httpFetch(`${API_URL}/healthz`, { cache: 'no-store', signal }),
    );
    return status < 500;
  } catch {
    return false;
  }
}
