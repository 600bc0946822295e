// What couldn't be loaded is loaded again by itself: as soon as the network is back, and now and then before that, since
// a server that is only slow or broken never shows as a network that went.

import { isRefused, transient } from '@ruvo/client/calls/errors';
import { clock } from '#/platform/clock';
import { inForeground, onForegroundChange } from '#/platform/foreground';
import { isOnline, subscribeOnline } from './online';

const FIRST_MS = 5000;
const LONGEST_MS = 60_000;

/** Call `failed` after each load that failed, and `end` when one has worked, or when nobody wants it any more. */
export function createRetry(load: () => unknown) {
  let stops: (() => void)[] = [];
  let waitMs = FIRST_MS;

  function stop() {
    for (const end of stops) end();
    stops = [];
  }
  function tryNow() {
    if (!isOnline() || !inForeground()) return;
    stop();
    void load();
  }
  return {
    failed(error: unknown) {
      stop();
      // It would say the same again, unless the assistant is only waking up.
      if (isRefused(error) && !transient(error)) return;
      stops = [clock.after(waitMs, tryNow), subscribeOnline(tryNow), onForegroundChange(tryNow)];
      waitMs = Math.min(LONGEST_MS, 2 * waitMs);
    },
    end() {
      stop();
      waitMs = FIRST_MS;
    },
  };
}
