export interface LoggedEvent {
  seq: number;
  type: string;
  body: Record<string, unknown>;
}

/** Everything that happened in a chat's runs, as events numbered from 1. Readers may watch live or catch up later. */
export class EventLog {
  readonly #events: LoggedEvent[] = [];
  #watchers: (() => void)[] = [];

  get lastSeq() {
    return this.#events.length;
  }

  push(type: string, fields: Record<string, unknown>) {
    const seq = this.lastSeq + 1;
    this.#events.push({ seq, type, body: { ...fields, seq } });
    const watchers = this.#watchers;
    this.#watchers = [];
    for (const wake of watchers) wake();
  }

  /** The events after that number: first those that are there, then each new one, until the signal aborts. */
  async *after(seq: number, until: AbortSignal) {
    for (let next = seq; ; ) {
      while (next < this.lastSeq) {
        const event = this.#events[next++];
        if (event) yield event;
      }
      if (until.aborted) return;
      await this.#news(until);
    }
  }

  #news(until: AbortSignal) {
    return new Promise<void>((resolve) => {
      const wake = () => {
        until.removeEventListener('abort', wake);
        resolve();
      };
      this.#watchers.push(wake);
      until.addEventListener('abort', wake);
    });
  }
}
