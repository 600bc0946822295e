// What the server hasn't answered is asked again by itself: as soon as the network is back, and now and then before that,
// since a server that is only slow or broken never shows as a network that went.

import { isRefused, OstrelApiError, transient } from '@ruvo/client/calls/errors';
import { clock } from '#/platform/clock';
import { inForeground, onForegroundChange } from '#/platform/foreground';
import { isOnline, subscribeOnline } from './online';

const FIRST_MS = 5000;
const LONGEST_MS = 60_000;

/**
 * Call `failed` after each load that failed, and `end` when one has worked, or when nobody wants it any more. In the
 * background nothing is repeated, except what is `urgent`, and that only when the network returns.
 */
export function createRetry(load: () => unknown, { urgent = false } = {}) {
  let stops: (() => void)[] = [];
  let waitMs = FIRST_MS;
  /** The server wants to be left alone until then. */
  let restsUntil = 0;

  function stop() {
    for (const end of stops) end();
    stops = [];
  }
  function tryNow(isWanted = inForeground()) {
    if (!isOnline() || !isWanted || clock.elapsed() < restsUntil) return;
    stop();
    void load();
  }
  return {
    failed(error: unknown) {
      stop();
      // It would say the same again, unless the assistant is only waking up.
      if (isRefused(error) && !transient(error)) return;
      const restMs = error instanceof OstrelApiError ? Math.min(LONGEST_MS, error.retryAfterMs ?? 0) : 0;
      restsUntil = clock.elapsed() + restMs;
      stops = [
        clock.after(Math.max(waitMs, restMs), () => {
          // Timers may go off a little early, and this one does so only once.
          restsUntil = 0;
          tryNow();
        }),
        subscribeOnline(() => tryNow(urgent || inForeground())),
        onForegroundChange(tryNow),
      ];
      waitMs = Math.min(LONGEST_MS, 2 * waitMs);
    },
    end() {
      stop();
      waitMs = FIRST_MS;
    },
  };
}

/** Gives what waits before the server is asked again: longer each time, and no longer than the account lasts. */
export function createPause(account: AbortSignal) {
  let go = () => {};
  const retry = createRetry(() => go(), { urgent: true });
  return (failure?: unknown) =>
    new Promise<void>((resolve) => {
      const end = () => {
        retry.end();
        go();
      };
      go = () => {
        account.removeEventListener('abort', end);
        resolve();
      };
      account.addEventListener('abort', end);
      retry.failed(failure);
      if (account.aborted) end();
    });
}
