import type { Cancel, Clock } from '../clock';

interface Timer {
  at: number;
  run: () => void;
}

/** A clock for tests: time passes only when told to, an hour as fast as a second. */
export class ManualClock implements Clock {
  private readonly timers = new Set<Timer>();
  private asleep = 0;
  private setBy = 0;

  constructor(private time = Date.UTC(2030, 0, 1)) {}

  now(): number {
    return this.elapsed() + this.setBy;
  }

  elapsed(): number {
    return this.time + this.asleep;
  }

  /** How many timers wait. */
  get waiting(): number {
    return this.timers.size;
  }

  /** Somebody sets the device's time. */
  set(by: number) {
    this.setBy += by;
  }

  /** The device sleeps, and no timer goes on meanwhile. */
  sleep(ms: number) {
    this.asleep += ms;
  }

  after(ms: number, run: () => void): Cancel {
    const timer = { at: this.time + Math.max(0, ms), run };
    this.timers.add(timer);
    return () => void this.timers.delete(timer);
  }

  /** Lets time pass, timer by timer, and whatever each sets in motion come to rest. */
  async advance(ms: number): Promise<void> {
    const end = this.time + ms;
    await settle();
    for (let next = this.next(end); next; next = this.next(end)) {
      this.timers.delete(next);
      this.time = next.at;
      next.run();
      await settle();
    }
    this.time = end;
  }

  /** The first timer that is due by then; of two for the same moment the one set earlier. */
  private next(end: number): Timer | null {
    let first: Timer | null = null;
    for (const timer of this.timers) if (timer.at <= end && (!first || timer.at < first.at)) first = timer;
    return first;
  }
}

/**
 * Comes back when no promise has anything left to do: Node runs a tick once all of them have come to rest. Going
 * round its event loop instead would take most of a simulated day.
 */
export const settle = (): Promise<void> => new Promise((resolve) => process.nextTick(resolve));
