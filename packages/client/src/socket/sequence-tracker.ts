import { type Cancel, type Clock, systemClock } from '../clock';
import { attempt } from '../tell';

interface TrackerOptions {
  /** How long a missing frame may still arrive. */
  graceMs?: number;
  /** With more missing than this, the gap is reported at once. */
  maxMissing?: number;
  clock?: Clock;
}

/** A number this far below the last one starts a new count. */
const RESTART_DISTANCE = 10_000;

/** Watches the numbers of one socket's event frames, and tells when some went missing. */
export class EventSeqTracker {
  private last: number | null = null;
  private readonly holes = new Set<number>();
  private cancelGrace: Cancel | null = null;
  private readonly graceMs: number;
  private readonly maxMissing: number;
  private readonly clock: Clock;

  constructor(
    private readonly onGap: (missing: number) => void,
    { graceMs = 1500, maxMissing = 64, clock = systemClock }: TrackerOptions = {},
  ) {
    this.graceMs = graceMs;
    this.maxMissing = maxMissing;
    this.clock = clock;
  }

  /** How many numbers are missing. */
  get pending(): number {
    return this.holes.size;
  }

  note(seq: unknown): void {
    if (typeof seq !== 'number' || !Number.isInteger(seq) || seq < 1) return;
    if (this.last === null) this.last = seq;
    else if (seq > this.last) this.noteNext(this.last, seq);
    else this.noteLate(this.last, seq);
  }

  /** Forgets everything: numbers are never compared across sockets. */
  reset(): void {
    this.last = null;
    this.forgetHoles();
  }

  private noteNext(last: number, seq: number) {
    this.last = seq;
    const missing = seq - last - 1 + this.holes.size;
    if (missing > this.maxMissing) {
      this.report(missing);
      return;
    }
    for (let hole = last + 1; hole < seq; hole++) this.holes.add(hole);
    // All holes share one timer: under a steady loss, a fresh one for each would never fire.
    if (missing > 0) this.cancelGrace ??= this.clock.after(this.graceMs, () => this.report(this.holes.size));
  }

  private noteLate(last: number, seq: number) {
    if (this.holes.delete(seq)) {
      if (this.holes.size === 0) this.forgetHoles();
    } else if (seq < last - RESTART_DISTANCE) {
      this.reset();
      this.last = seq;
    }
  }

  private report(missing: number) {
    this.forgetHoles();
    attempt(() => this.onGap(missing));
  }

  private forgetHoles() {
    this.holes.clear();
    this.cancelGrace?.();
    this.cancelGrace = null;
  }
}
