/*
 * Feeds `streamKicks` a series of network reports through a mocked network module and counts the
 * kicks. The mock hands the listener over through `phone`, which is hoisted because mock factories
 * run before the file's own constants exist.
 */
import { expect, test, vi } from 'vitest';
import type { NetworkState } from './network';
import { streamKicks } from './stream-kicks';

const phone = vi.hoisted(() => ({ report: (_state: NetworkState) => {} }));
vi.mock('./network', () => ({
  networkState: async () => WIFI,
  onNetworkChange(listener: typeof phone.report) {
    phone.report = listener;
    return () => {};
  },
}));
vi.mock('./foreground', () => ({ onForegroundChange: () => () => {} }));

const WIFI: NetworkState = { connected: true, reachable: true, kind: 'WIFI' };
const CELLULAR: NetworkState = { ...WIFI, kind: 'CELLULAR' };
const NO_INTERNET: NetworkState = { ...WIFI, reachable: false };
const NONE: NetworkState = { connected: false, reachable: false, kind: 'NONE' };

test.each<[string, NetworkState[], number]>([
  ['tells again and again how it is', [WIFI, WIFI, {}, WIFI], 0],
  ['goes', [NO_INTERNET, NONE, NONE], 0],
  ['comes back', [NONE, NONE, WIFI, WIFI], 1],
  ['has the internet again', [NO_INTERNET, NO_INTERNET, WIFI], 1],
  ['is another one', [CELLULAR, CELLULAR], 1],
])('a network that %s', async (_case, reports, kicks) => {
  const kick = vi.fn();
  streamKicks(kick);
  // Lets the first state, WIFI, become known. Without it the CELLULAR reports would have no
  // earlier kind to differ from, and give no kick.
  await Promise.resolve();
  for (const state of reports) phone.report(state);
  expect(kick.mock.calls).toEqual(Array(kicks).fill(['online']));
});
