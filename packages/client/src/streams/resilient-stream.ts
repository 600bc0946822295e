// Keeps a stream alive on bad networks: one attempt after the other, each watched for silence.

import { recordOf } from '@ruvo/protocol/values/json-record';
import { type Clock, every, systemClock } from '../clock';
import { abortableSleep } from './abortable-sleep';
import { streamBackoff } from './backoff';
import { browserKicks, type KickReason, type KickSource } from './browser-kicks';
import { readSse, type SseEvent } from './sse';

export const STREAM_SILENCE_MS = 35_000;
export const STREAM_CONNECT_MS = 60_000;
export const STREAM_RETRY_AFTER_MAX_MS = 60_000;

/** How many attempts in a row may start without a wait while no event arrives. */
const MAX_SKIPPED_WAITS = 2;

/** A kick ends a running attempt only if it has been quiet for this long. */
const KICK_QUIET_MS: Record<KickReason, number> = { online: 2000, visible: 20_000 };

export type StreamState = 'connecting' | 'connected' | 'reconnecting';

/** What an attempt is given. */
export interface StreamContext {
  /** The attempt's own: the watchdog, a kick, `reconnect`, `stop` and the caller abort it. */
  readonly signal: AbortSignal;
  /** Counted from 0. */
  readonly attempt: number;
  readonly lastEventId: string | undefined;
  /** Keeps the id for this and later attempts. */
  setLastEventId(id: string): void;
  /** Call it on every sign of life. */
  beat(): void;
  /** Call it when an event has arrived: then the next wait is short again. */
  got(): void;
  /** Ends the attempt; the next one may start at once unless told otherwise. */
  reconnect(atOnce?: boolean): void;
  /** Ends the attempt and the stream. */
  stop(): void;
}

export interface StreamOutcome {
  got: boolean;
  error: unknown;
  stalled: boolean;
}

export interface ResilientStreamOptions {
  /** Ends the stream, which is no failure. */
  signal: AbortSignal;
  run: (context: StreamContext) => Promise<unknown>;
  onState?: (state: StreamState) => void;
  /** Whether the stream must fail with this error. Never asked about an error that followed an abort. */
  fatal?: (error: unknown) => boolean;
  /** May end the stream or start the next attempt at once. */
  after?: (outcome: StreamOutcome) => 'stop' | 'now' | undefined;
  /** The longest silence of a connected attempt. */
  silenceMs?: number;
  /** The longest wait for an attempt's first sign of life. */
  connectMs?: number;
  minMs?: number;
  maxMs?: number;
  lastEventId?: string;
  /** Null for none. */
  kicks?: KickSource | null;
  clock?: Clock;
  random?: () => number;
}

export async function resilientStream(options: ResilientStreamOptions): Promise<void> {
  const { signal, kicks = browserKicks } = options;
  const runner = new StreamRunner(options);
  const ignoreKicks = kicks?.((reason) => runner.kick(reason));
  signal.addEventListener('abort', runner.interrupt);
  try {
    await runner.run();
  } finally {
    signal.removeEventListener('abort', runner.interrupt);
    ignoreKicks?.();
  }
}

interface Attempt extends StreamOutcome {
  control: AbortController;
  lastBeat: number;
  connected: boolean;
  /** The next attempt may start without a wait. */
  skipWait: boolean;
}

class StreamRunner {
  private readonly clock: Clock;
  private readonly silenceMs: number;
  private readonly connectMs: number;
  private attempt: Attempt | null = null;
  private pause: AbortController | null = null;
  private stopped = false;
  private lastEventId: string | undefined;
  /** Attempts in a row without an event. */
  private failures = 0;
  /** Waits in a row that were skipped. */
  private skippedWaits = 0;

  constructor(private readonly options: ResilientStreamOptions) {
    this.clock = options.clock ?? systemClock;
    this.silenceMs = options.silenceMs ?? STREAM_SILENCE_MS;
    this.connectMs = options.connectMs ?? STREAM_CONNECT_MS;
    this.lastEventId = options.lastEventId;
  }

  async run(): Promise<void> {
    const { onState, fatal, after } = this.options;
    for (let number = 0; !this.isOver(); number++) {
      if (number === 0) onState?.('connecting');
      const { control, error, got, stalled, skipWait } = await this.runAttempt(number);
      if (this.isOver()) return;
      if (error && !control.signal.aborted && fatal?.(error)) throw error;

      const next = after?.({ got, error, stalled });
      if (this.isOver() || next === 'stop') return;
      onState?.('reconnecting');
      this.failures = got ? 0 : this.failures + 1;
      if (next === 'now' || this.maySkipWait(skipWait && !stalled, got)) continue;
      await this.wait(retryAfterMs(error));
    }
  }

  readonly interrupt = () => {
    this.attempt?.control.abort();
    this.pause?.abort();
  };

  kick(reason: KickReason) {
    if (this.pause) return this.pause.abort();
    if (!this.attempt || this.quietMs(this.attempt) < Math.min(this.silenceMs, KICK_QUIET_MS[reason])) return;
    this.attempt.skipWait = true;
    this.attempt.control.abort();
  }

  private isOver(): boolean {
    return this.stopped || this.options.signal.aborted;
  }

  private quietMs(attempt: Attempt): number {
    return this.clock.elapsed() - attempt.lastBeat;
  }

  private async runAttempt(number: number): Promise<Attempt> {
    const attempt: Attempt = {
      control: new AbortController(),
      lastBeat: this.clock.elapsed(),
      connected: false,
      got: false,
      error: undefined,
      stalled: false,
      skipWait: false,
    };
    const stopWatching = every(this.clock, Math.max(5, Math.min(this.silenceMs, this.connectMs) / 5), () => {
      if (this.quietMs(attempt) < (attempt.connected ? this.silenceMs : this.connectMs)) return;
      attempt.stalled = true;
      attempt.control.abort();
    });
    this.attempt = attempt;
    try {
      await this.options.run(this.contextOf(attempt, number));
    } catch (error) {
      attempt.error = error ?? new Error('stream failed');
    } finally {
      stopWatching();
      this.attempt = null;
    }
    return attempt;
  }

  private contextOf(attempt: Attempt, number: number): StreamContext {
    const runner = this;
    return {
      signal: attempt.control.signal,
      attempt: number,
      get lastEventId() {
        return runner.lastEventId;
      },
      setLastEventId: (id) => {
        this.lastEventId = id;
      },
      beat: () => {
        attempt.lastBeat = this.clock.elapsed();
        if (attempt.connected) return;
        attempt.connected = true;
        this.options.onState?.('connected');
      },
      got: () => {
        attempt.got = true;
      },
      reconnect: (atOnce = true) => {
        attempt.skipWait = atOnce;
        attempt.control.abort();
      },
      stop: () => {
        this.stopped = true;
        this.interrupt();
      },
    };
  }

  /** Only so often in a row, unless events arrive in between. */
  private maySkipWait(wanted: boolean, got: boolean): boolean {
    if (!wanted) {
      this.skippedWaits = 0;
      return false;
    }
    this.skippedWaits = got ? 1 : this.skippedWaits + 1;
    return this.skippedWaits <= MAX_SKIPPED_WAITS;
  }

  private async wait(atLeastMs: number): Promise<void> {
    // `onState` may have ended the stream.
    if (this.isOver()) return;
    const { minMs = 500, maxMs = 8000, random } = this.options;
    const ms = Math.max(atLeastMs, streamBackoff(this.failures, minMs, maxMs, random));
    this.pause = new AbortController();
    await abortableSleep(ms, this.pause.signal, this.clock);
    this.pause = null;
  }
}

/** The wait that an overloaded server asks for. */
function retryAfterMs(error: unknown): number {
  const { status, retryAfterMs: ms } = recordOf(error);
  if ((status !== 429 && status !== 503) || typeof ms !== 'number' || !Number.isFinite(ms)) return 0;
  return Math.min(STREAM_RETRY_AFTER_MAX_MS, ms);
}

interface ResilientSseOptions extends Omit<ResilientStreamOptions, 'run'> {
  /** Sends the request of one attempt. */
  open: (context: StreamContext) => Promise<Response>;
  onEvent: (event: SseEvent, context: StreamContext) => void;
  /** Whether event ids are kept as the context's `lastEventId`. */
  trackIds?: boolean;
}

/** A resilient stream of server-sent events. When a response ends, the next one is opened. */
export function resilientSse({ open, onEvent, trackIds = true, ...options }: ResilientSseOptions) {
  return resilientStream({
    ...options,
    async run(context) {
      const { signal } = context;
      const response = await open(context);
      context.beat();
      const read = (event: SseEvent) => {
        if (trackIds && event.id) context.setLastEventId(event.id);
        onEvent(event, context);
        // An event that makes its reader reconnect doesn't count. Otherwise a server that sends nothing else would be
        // asked again and again without a pause.
        if (!signal.aborted) context.got();
      };
      await readSse(response, read, signal, context.beat);
    },
  });
}
