import type { KickSource } from '@ruvo/client/streams/browser-kicks';
import { onForegroundChange } from './foreground';
import { type NetworkState, networkState, onNetworkChange } from './network';

/** Makes a quiet event stream reconnect when the network or the app comes back. */
export const streamKicks: KickSource = (kick) => {
  let known: NetworkState = {};
  void networkState().then(
    (state) => {
      known = { ...state, ...known };
    },
    () => {},
  );
  const ends = [
    // Phones report a network again whenever its signal changes.
    onNetworkChange((state) => {
      const isBack = isNewWay(known, state);
      known = { ...known, ...state };
      if (isBack) kick('online');
    }),
    onForegroundChange((foreground) => foreground && kick('visible')),
  ];
  return () => {
    for (const end of ends) end();
  };
};

/** The network is there again, or is another one: connections made before it lead nowhere. */
function isNewWay(before: NetworkState, { connected, reachable, kind = before.kind }: NetworkState): boolean {
  if (connected === false) return false;
  const isThereAgain = before.connected === false || (before.reachable === false && reachable === true);
  return isThereAgain || (before.kind !== undefined && kind !== before.kind);
}
