import type { Clock } from '@ruvo/client/clock';
import type { KickSource } from '@ruvo/client/streams/browser-kicks';
import { createStore } from 'zustand/vanilla';
import { clock as appClock } from '#/platform/clock';
import { streamKicks } from '#/platform/stream-kicks';

/** Whatever somebody does in a page is followed by news of it. After such a silence, the connection is made anew. */
const QUIET_MS = 2000;
/** And after so much more of it, they are told: what they see may be old. */
const TOLD_MS = 2000;

/** Notices soon when nothing comes from the browser any more: a connection can be dead for long before it says so. */
export function createHearing(clock: Clock = appClock) {
  const isSilent = createStore(() => false);
  const reconnects = new Set<() => void>();
  let cancel: (() => void) | null = null;

  return {
    isSilent,

    /** Somebody does something in a page. */
    listen() {
      cancel ??= clock.after(QUIET_MS, () => {
        for (const reconnect of reconnects) reconnect();
        cancel = clock.after(TOLD_MS, () => isSilent.setState(true, true));
      });
    },

    /** A view, a picture or a sign of life has come. */
    heard() {
      cancel?.();
      cancel = null;
      isSilent.setState(false, true);
    },

    kicks: ((kick) => {
      const reconnect = () => kick('online');
      reconnects.add(reconnect);
      const ignore = streamKicks(kick);
      return () => {
        reconnects.delete(reconnect);
        ignore();
      };
    }) satisfies KickSource,
  };
}
