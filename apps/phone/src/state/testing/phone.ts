// A phone for tests of the whole state layer: it stands in for the platform's own files, lives by the clock of a
// simulated network and has storage that takes its time.

import { setMaxListeners } from 'node:events';
import type { Fetch, KeyValueStore } from '@ruvo/client/client-options';
import type { Clock } from '@ruvo/client/clock';
import { loadBrowserChecks } from '@ruvo/client/ostrel-client';
import { loadSigning } from '@ruvo/client/sign-in/load-signing';
import { loadEventChecks } from '@ruvo/client/socket/account-event-hub';
import type { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { TextStore } from '#/platform/key-value-store';
import type { NetworkState } from '#/platform/network';

// Simulated time doesn't pass while a file is read.
await Promise.all([loadBrowserChecks(), loadEventChecks(), loadSigning()]);

// Much may wait for the end of an account.
setMaxListeners(0);

let network: UnluckyNetwork | null = null;

export const liveOn = (next: UnluckyNetwork) => {
  network = next;
};

/** How far the phone's clock is from the true time, in milliseconds. */
export const wrongClock = { by: 0 };

export const clock: Clock = {
  now: () => (network?.clock.now() ?? 0) + wrongClock.by,
  elapsed: () => network?.clock.elapsed() ?? 0,
  after: (ms, run) => network?.clock.after(ms, run) ?? (() => {}),
};

export const httpFetch: Fetch = (url, init) =>
  network ? network.http(url, init) : Promise.reject(new TypeError('No network yet'));

export const storage = {
  /** How long it takes for each thing, in milliseconds; now and then it takes longer. */
  slowness: 20,
  /** How likely it refuses to write or delete. */
  refusals: 0,
};

export const texts = new Map<string, string>();
export const secrets = new Map<string, string>();

/** One thing after the other, as a phone's storage does them. */
function slowStore(values: Map<string, string>): TextStore {
  let last: Promise<unknown> = Promise.resolve();
  const next = <T>(act: () => T): Promise<T> => {
    const done = last.then(async () => {
      const ms = network?.between(0, network.strikes(0.05) ? 3000 : storage.slowness) ?? 0;
      if (ms > 0) await new Promise<void>((resolve) => void clock.after(ms, resolve));
      return act();
    });
    last = done.catch(() => {});
    return done;
  };
  const change = (act: () => void) =>
    next(() => {
      if (storage.refusals > 0 && network?.strikes(storage.refusals)) throw new Error('The disk is full.');
      act();
    });
  return {
    get: (key) => next(() => values.get(key) ?? null),
    set: (key, text) => change(() => values.set(key, text)),
    remove: (key) => change(() => values.delete(key)),
    keys: () => next(() => [...values.keys()]),
    removeMany: (keys) => change(() => keys.forEach((key) => void values.delete(key))),
  };
}

export const keyValueStore = slowStore(texts);
const secretTexts = slowStore(secrets);
export const secureStore: KeyValueStore = { ...secretTexts, delete: secretTexts.remove };

export const buildConfig = { apiUrl: 'https://api.test', edgeUrl: 'https://edge.test' };

const foregroundListeners = new Set<(foreground: boolean) => void>();
let foreground = true;

export const inForeground = () => foreground;

export function onForegroundChange(listener: (foreground: boolean) => void) {
  foregroundListeners.add(listener);
  return () => void foregroundListeners.delete(listener);
}

export function setForeground(next: boolean) {
  foreground = next;
  for (const listener of foregroundListeners) listener(next);
}

const networkListeners = new Set<(state: NetworkState) => void>();
let reported: NetworkState = {};

export const networkState = async () => reported;

export function onNetworkChange(listener: (state: NetworkState) => void) {
  networkListeners.add(listener);
  return () => void networkListeners.delete(listener);
}

export function reportNetwork(next: NetworkState) {
  reported = next;
  for (const listener of networkListeners) listener(next);
}
