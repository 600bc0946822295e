// Watches one run of a followed chat, whose end may have got lost on the way.

import { type ChatEvent, isTerminalFor } from './chat-events';
import type { Cancel, Clock } from './clock';
import type { StreamContext, StreamOutcome } from './resilient-stream';

interface RunWatchOptions {
  runId: string;
  /** Asks whether the server no longer counts the run as active; false when it can't be asked. */
  isGone: () => Promise<boolean>;
  /** So much silence raises the question. */
  idleMs: number;
  /** So long a fresh connection may take to bring the end of a run that is gone. */
  graceMs: number;
  clock: Clock;
}

/**
 * "normal" until the run is found to be gone. "checking" while that connection ends. "grace" on the fresh one that
 * follows: events that were missed arrive there, or the run is lost.
 */
type Phase = 'normal' | 'checking' | 'grace';

export class RunWatch {
  /** The run's end never came. */
  lost = false;
  private phase: Phase = 'normal';
  private ended = false;
  private graceOver = false;
  private connection: StreamContext | null = null;
  private cancelTimer: Cancel = () => {};

  constructor(private readonly options: RunWatchOptions) {}

  connecting(connection: StreamContext) {
    this.connection = connection;
    this.expectNews();
  }

  /** The server has answered: only now can the end arrive, however slow the network was until here. */
  connected() {
    if (this.phase !== 'grace' || this.ended) return;
    this.startTimer(this.options.graceMs, () => {
      this.graceOver = true;
      this.connection?.reconnect();
    });
  }

  heard(event: ChatEvent) {
    if (isTerminalFor(event, this.options.runId)) {
      this.ended = true;
      this.stop();
    } else {
      this.expectNews();
    }
  }

  /** What the stream does after a connection has ended. */
  disconnected({ error }: StreamOutcome): 'now' | 'stop' | undefined {
    const closedByServer = !error && !this.connection?.signal.aborted;
    this.stop();
    if (this.phase === 'normal') return undefined;
    if (this.phase === 'checking') {
      this.phase = 'grace';
      return 'now';
    }
    if (this.ended) {
      this.phase = 'normal';
      return undefined;
    }
    // A connection that broke or never came about says nothing about the run: the next one tells.
    if (!closedByServer && !this.graceOver) return undefined;
    this.lost = true;
    return 'stop';
  }

  /** A question that is still open has no one to answer to. */
  stop() {
    this.connection = null;
    this.cancelTimer();
  }

  private expectNews() {
    if (this.phase !== 'normal' || this.ended) return;
    this.startTimer(this.options.idleMs, () => void this.checkRun());
  }

  private async checkRun() {
    const { connection } = this;
    const gone = await this.options.isGone();
    // The question may have outlived its connection: the next one asks for itself.
    if (this.ended || connection !== this.connection) return;
    if (!gone) return this.expectNews();
    this.phase = 'checking';
    connection?.reconnect();
  }

  private startTimer(ms: number, run: () => void) {
    this.cancelTimer();
    this.cancelTimer = this.options.clock.after(ms, run);
  }
}
