// Watches one run of a followed chat, whose end may have got lost on the way.

import type { Cancel, Clock } from '../clock';
import type { StreamContext, StreamOutcome } from '../streams/resilient-stream';
import { type ChatEvent, isTerminalFor } from './chat-events';

interface RunWatchOptions {
  runId: string;
  /** Asks whether the server no longer counts the run as active; false when it can't be asked. */
  isGone: () => Promise<boolean>;
  /** After this long without an event, `isGone` is asked: however many connections it takes. */
  idleMs: number;
  /** How long a fresh connection may take to deliver the end of a run that is gone. */
  graceMs: number;
  clock: Clock;
}

/**
 * "normal": as far as we know, the run goes on.
 * "checking": the server no longer knows the run, so the connection is being replaced by a fresh one.
 * "grace": on the fresh connection, the run's end still has a moment to arrive. If it doesn't, the run is lost.
 */
type Phase = 'normal' | 'checking' | 'grace';

export class RunWatch {
  /** The run's end never came. */
  lost = false;
  private phase: Phase = 'normal';
  private ended = false;
  private graceOver = false;
  private isAsking = false;
  private lastNewsAt: number;
  private connection: StreamContext | null = null;
  private cancelTimer: Cancel = () => {};

  constructor(private readonly options: RunWatchOptions) {
    this.lastNewsAt = options.clock.elapsed();
  }

  connecting(connection: StreamContext) {
    this.connection = connection;
    this.expectNews();
  }

  /** The server has answered. The grace begins only here, so that a slow network doesn't use it up. */
  connected() {
    if (this.phase !== 'grace' || this.ended) return;
    this.startTimer(this.options.graceMs, () => {
      this.graceOver = true;
      this.connection?.reconnect();
    });
  }

  heard(event: ChatEvent) {
    this.lastNewsAt = this.options.clock.elapsed();
    if (isTerminalFor(event, this.options.runId)) this.stop();
    else this.expectNews();
  }

  /** Called when a connection has ended. Says what the stream does next: by default it reconnects after a wait. */
  disconnected({ error }: StreamOutcome): 'now' | 'stop' | undefined {
    const closedByServer = !error && !this.connection?.signal.aborted;
    this.connection = null;
    this.cancelTimer();
    if (this.ended || this.phase === 'normal') return undefined;
    if (this.phase === 'checking') {
      this.phase = 'grace';
      return 'now';
    }
    // A connection that broke, or never opened, says nothing about the run: the next one will.
    if (!closedByServer && !this.graceOver) return undefined;
    this.lost = true;
    return 'stop';
  }

  /** There is nothing more to watch for. */
  stop() {
    this.ended = true;
    this.cancelTimer();
  }

  private expectNews() {
    if (this.phase !== 'normal' || this.ended || this.isAsking || !this.connection) return;
    const quietMs = this.options.clock.elapsed() - this.lastNewsAt;
    this.startTimer(Math.max(0, this.options.idleMs - quietMs), () => void this.checkRun());
  }

  private async checkRun() {
    this.isAsking = true;
    const gone = await this.options.isGone();
    this.isAsking = false;
    if (this.ended) return;
    if (!gone) {
      this.lastNewsAt = this.options.clock.elapsed();
      return this.expectNews();
    }
    // Only a connection that opens after this answer is sure to bring the run's end.
    this.phase = this.connection ? 'checking' : 'grace';
    this.connection?.reconnect();
  }

  private startTimer(ms: number, run: () => void) {
    this.cancelTimer();
    this.cancelTimer = this.options.clock.after(ms, run);
  }
}
