// The server tells everything of a helper only while somebody watches, and for some seconds at a time. This asks again in
// time, waits while the instance sleeps, and says when nobody watches any more.

import { isRefusal } from '../calls/errors';
import { type Cancel, type Clock, systemClock } from '../clock';
import type { AccountEvents } from '../socket/account-event-hub';
import { attempt } from '../tell';
import { isInstanceAsleep } from './swarm-api';

export interface WatchReply {
  ok: boolean;
  /** How long it lasts. */
  ttl_s: number;
  watch_id?: string;
}

interface WatchCalls {
  watch(run: string, member: string, watchId?: string): Promise<WatchReply>;
  unwatch(run: string, member: string, watchId?: string): Promise<unknown>;
}

/**
 * Seconds before the end of a watch at which it is renewed.
 */
const AHEAD_S = 5;
const RETRY_MS = 15_000;
const ASLEEP_MS = 60_000;

/**
 * Keeps one loop of requests for each call of start, and counts the watchers of a helper so that
 * the last to leave can end a watch whose id was never learned.
 */
export class MemberWatches {
  /** Several screens may watch the same helper. */
  private readonly watchers = new Map<string, Set<object>>();

  constructor(
    private readonly calls: WatchCalls,
    private readonly events: () => AccountEvents | null,
    private readonly clock: Clock = systemClock,
  ) {}

  start(run: string, member: string, onError?: (error: unknown) => void): () => void {
    // JSON keeps the two ids apart whatever characters they hold.
    const key = JSON.stringify([run, member]);
    const self = {};
    let watchId: string | undefined;
    let isStopped = false;
    let isRefused = false;
    let request: Promise<void> | null = null;
    let cancel: Cancel = () => {};
    let stopWaiting: Cancel = () => {};
    this.watchers.set(key, (this.watchers.get(key) ?? new Set()).add(self));

    // Clears the timer and the subscriptions first, so that a beat set off by the socket doesn't
    // leave a second one pending.
    const beat = () => {
      cancel();
      stopWaiting();
      if (isStopped) return;
      request = this.calls
        .watch(run, member, watchId)
        .then(
          ({ ttl_s, watch_id }) => {
            watchId = watch_id ?? watchId;
            // A reply that lasts 30 seconds is renewed after 25; one of 5 or less after 1, so the
            // loop can't spin. The next step is returned, not run, so that the stop check below
            // comes first.
            return () => beatAfter(Math.max(1, ttl_s - AHEAD_S) * 1000);
          },
          (error) => {
            if (onError) attempt(() => onError(error));
            if (isInstanceAsleep(error)) return waitForInstance;
            if (isRefusal(error, 401, 403, 404, 405)) return giveUp;
            return () => beatAfter(RETRY_MS);
          },
        )
        .then((goOn) => {
          request = null;
          if (!isStopped) goOn();
        });
    };
    const beatAfter = (ms: number) => {
      cancel = this.clock.after(ms, beat);
    };
    const giveUp = () => {
      isRefused = true;
      this.leave(key, self);
    };
    const waitForInstance = () => {
      const events = this.events();
      // Without events, or when the instance already counts as running, no change of status may
      // come to wake the loop, so a timer does it too.
      if (!events || events.instanceStatus === 'running') beatAfter(ASLEEP_MS);
      if (!events) return;
      const subscriptions = [
        events.onSocket('open', beat),
        events.onSocket('instance', ({ status }) => (status === 'running' ? beat() : cancel())),
      ];
      stopWaiting = () => {
        for (const unsubscribe of subscriptions) unsubscribe();
      };
    };

    beat();
    return () => {
      if (isStopped) return;
      isStopped = true;
      cancel();
      stopWaiting();
      // After a refusal the watcher has already left, and there is no watch to end.
      if (isRefused) return;
      this.leave(key, self);
      const isLast = !this.watchers.has(key);
      // The answer that is on its way names the watch to end.
      void Promise.resolve(request).then(() => {
        // With an id, only this watch is ended. Without one, unwatch goes out only if nobody else
        // watches, checked again because another screen may have started while the request was
        // under way.
        if (watchId || (isLast && !this.watchers.has(key)))
          return this.calls.unwatch(run, member, watchId).catch(() => {});
      });
    };
  }

  private leave(key: string, watcher: object) {
    const watchers = this.watchers.get(key);
    watchers?.delete(watcher);
    // An empty set is removed, so `has(key)` means that somebody is watching.
    if (watchers?.size === 0) this.watchers.delete(key);
  }
}
