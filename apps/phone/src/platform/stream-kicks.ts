import type { KickSource } from '@ruvo/client/browser-kicks';
import { onForegroundChange } from './foreground';
import { onNetworkChange } from './network';

/** When a quiet event stream should be tried anew: a phone has no page that tells. */
export const streamKicks: KickSource = (kick) => {
  const ends = [
    onNetworkChange(({ connected }) => connected !== false && kick('online')),
    onForegroundChange((foreground) => foreground && kick('visible')),
  ];
  return () => {
    for (const end of ends) end();
  };
};
