// What an open chat does once the connection is back and events may have been missed.

import { INSTANCE_UNAVAILABLE, isRefusal, OstrelApiError } from '../calls/errors';
import { type Clock, systemClock } from '../clock';
import { abortableSleep } from '../streams/abortable-sleep';
import type { SessionState } from './chat-streams';

interface OpenChat {
  /** It reads a live run already. */
  following: boolean;
  /** Its row says that a run is active. */
  rowActive: boolean;
  /** The number of the last event it applied. */
  lastSeq?: number | null;
}

export function resyncAction(state: SessionState | null, local: OpenChat): 'none' | 'reload' | 'follow' {
  if (local.following) return 'none';
  if (!state) return local.rowActive ? 'reload' : 'none';
  if (state.activeRunId) return 'follow';
  if (local.rowActive || typeof local.lastSeq !== 'number') return 'reload';
  return (state.lastSeq ?? 0) > local.lastSeq ? 'reload' : 'none';
}

interface RetryOptions {
  signal?: AbortSignal;
  /** Whether to go on after a failure. */
  keepTrying?: () => boolean;
  /** The longest wait between two attempts. */
  maxMs?: number;
  clock?: Clock;
}

/** How long to wait for a busy instance, even if `keepTrying` would give up. */
const BUSY_MS = 120_000;

/** The chat's state, asked for until it comes; null when it is refused or nobody wants to wait any longer. */
export async function sessionStateWithRetry(
  client: { sessionState: (id: string) => Promise<SessionState> },
  id: string,
  { signal, keepTrying, maxMs = 8000, clock = systemClock }: RetryOptions = {},
): Promise<SessionState | null> {
  const start = clock.elapsed();
  for (let attempt = 0; ; attempt++) {
    try {
      return await client.sessionState(id);
    } catch (error) {
      if (isRefusal(error, 401, 403, 404, 405)) return null;
      const busy = isBusy(error) && clock.elapsed() - start < BUSY_MS;
      const mayGoOn = () => !signal?.aborted && (busy || keepTrying?.() === true);
      if (!mayGoOn()) return null;
      await abortableSleep(Math.min(maxMs, 500 * 2 ** Math.min(attempt, 8)), signal, clock);
      if (!mayGoOn()) return null;
    }
  }
}

/** Unlike `isInstanceUnavailable` this includes an instance that is only just waking up. */
const isBusy = (error: unknown) => error instanceof OstrelApiError && error.code === INSTANCE_UNAVAILABLE;
