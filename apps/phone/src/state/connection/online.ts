// Whether the app can reach its server. True until something says otherwise; after that, true again only once the server
// has answered.

import { OstrelApiError } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { every } from '@ruvo/client/clock';
import { isNearbyHost, parseAddress } from '@ruvo/client/servers/server-address';
import { recordOf } from '@ruvo/protocol/values/json-record';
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
export const setOnline = (online: boolean) => store.setState(online, true);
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

/** How the platforms word it when a connection failed or was lost. */
const LOST =
  /network request failed|failed to fetch|load failed|network error|internet connection appears|offline|timed out|timeout|econnrefused|econnreset|enotfound|fetch failed|connection lost|connection was lost|unable to resolve host|software caused connection abort/i;

/** False for errors that the server sent, and for requests that the app stopped itself. */
export function isNetworkError(error: unknown): boolean {
  if (error instanceof OstrelApiError || recordOf(error).name === 'AbortError') return false;
  if (error instanceof TypeError) return true;
  const message = typeof error === 'string' ? error : recordOf(error).message;
  return typeof message === 'string' && LOST.test(message);
}
