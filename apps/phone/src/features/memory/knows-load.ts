// What a screen of memory or skills shows: the server's record. The phone keeps none of it.

import type { Clock } from '@ruvo/client/clock';
import { createStore } from 'zustand/vanilla';
import { knowsError } from './knows-error';

const SLOW_MS = 1500;

interface Loaded<T> {
  data: T | null;
  error: string | null;
  /** Takes so long that the assistant must be waking up. */
  slow: boolean;
}

export function knowsLoad<T>(fetch: () => Promise<T>, clock: Clock) {
  const state = createStore<Loaded<T>>(() => ({ data: null, error: null, slow: false }));
  let latest = 0;
  return {
    state,
    /** Takes what a change was answered with. A load that began before it is older. */
    setData(data: T) {
      latest += 1;
      state.setState({ data, error: null, slow: false });
    },
    /** Never fails. A silent one leaves what is shown, and a failure of it shows nothing new. */
    async reload(silent = false): Promise<void> {
      latest += 1;
      const own = latest;
      const isLatest = () => own === latest;
      if (!silent) state.setState({ error: null, slow: false });
      const cancel = clock.after(SLOW_MS, () => isLatest() && state.setState({ slow: true }));
      try {
        const data = await fetch();
        if (isLatest()) state.setState({ data, error: null });
      } catch (error) {
        if (isLatest()) state.setState({ error: knowsError(error) });
      }
      cancel();
      if (isLatest()) state.setState({ slow: false });
    },
  };
}
