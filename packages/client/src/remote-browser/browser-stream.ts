import type { BrowserFrame, BrowserView } from '@ruvo/protocol/computers/remote-browser';
import { type Clock, systemClock } from '../clock';
import type { KickSource } from '../streams/browser-kicks';
import { resilientStream, type StreamState } from '../streams/resilient-stream';

export const RECONNECT_MIN_MS = 500;
export const RECONNECT_MAX_MS = 8000;
/** A slow line holds so much of what is sent on it that people would see their last minute, and not what they do. */
const BEHIND_MS = 3000;

interface Handlers {
  onView: (view: BrowserView) => void;
  onFrame: (frame: BrowserFrame) => void;
}

interface BrowserClient {
  /** One connection. */
  browserStream(
    options: Handlers & { tabs: string[]; signal: AbortSignal; onActivity: () => void },
  ): Promise<void>;
}

interface BrowserStreamOptions extends Handlers {
  /** The tabs whose pictures are wanted, asked anew for every connection. */
  watch: () => string[];
  signal: AbortSignal;
  /** A view, a picture or a sign of life has come. That a connection is open is none yet. */
  onHeard?: () => void;
  onState?: (state: Exclude<StreamState, 'connecting'>) => void;
  kicks?: KickSource | null;
  silenceMs?: number;
  clock?: Clock;
  random?: () => number;
}

/** Follows the assistant's browser until the signal aborts. */
export const runBrowserStream = (
  client: BrowserClient,
  { watch, onView, onFrame, onHeard, onState, ...options }: BrowserStreamOptions,
): Promise<void> =>
  resilientStream({
    ...options,
    minMs: RECONNECT_MIN_MS,
    maxMs: RECONNECT_MAX_MS,
    onState: (state) => {
      if (state !== 'connecting') onState?.(state);
    },
    run: ({ signal, beat, got, reconnect }) => {
      const news =
        <T>(tell: (news: T) => void) =>
        (item: T) => {
          beat();
          got();
          tell(item);
        };
      const isBehind = fallsBehind(options.clock ?? systemClock);
      let isOpen = false;
      return client.browserStream({
        tabs: watch(),
        signal,
        onActivity() {
          beat();
          if (isOpen) onHeard?.();
          isOpen = true;
        },
        onView: news(onView),
        onFrame: news((frame) => {
          onFrame(frame);
          // The next connection begins with how the page looks by then.
          if (isBehind(frame)) reconnect();
        }),
      });
    },
  });

/** Whether pictures take ever longer to arrive. The clocks here and there may differ. */
function fallsBehind(clock: Clock) {
  let leastMs = Number.POSITIVE_INFINITY;
  let latest = Number.NEGATIVE_INFINITY;
  return ({ at }: BrowserFrame) => {
    // One that is sent again hasn't been on its way since.
    if (at <= latest) return false;
    latest = at;
    const tookMs = clock.elapsed() - at;
    leastMs = Math.min(leastMs, tookMs);
    return tookMs - leastMs > BEHIND_MS;
  };
}
