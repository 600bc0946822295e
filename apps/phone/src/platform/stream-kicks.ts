import type { KickSource } from '@ruvo/client/streams/browser-kicks';
import { onForegroundChange } from './foreground';
import { onNetworkChange } from './network';

/** Makes a quiet event stream reconnect when the network or the app comes back. */
export const streamKicks: KickSource = (kick) => {
  const ends = [
    onNetworkChange(({ connected }) => connected !== false && kick('online')),
    onForegroundChange((foreground) => foreground && kick('visible')),
  ];
  return () => {
    for (const end of ends) end();
  };
};
