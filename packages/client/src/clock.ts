/** Ends a timer; harmless when it has fired or was cancelled before. */
export type Cancel = () => void;

/** Time as the client sees it. Tests pass a clock that they move by hand. */
export interface Clock {
  /** Epoch milliseconds. For times that others know, too: somebody may set the device's clock at any moment. */
  now(): number;
  /** Milliseconds since some moment, for how long something takes. Time asleep counts, and setting the clock doesn't. */
  elapsed(): number;
  after(ms: number, run: () => void): Cancel;
}

/** Platform timers fire at once when given a longer wait than this. */
const LONGEST_TIMER_MS = 2 ** 31 - 1;

export const systemClock: Clock = {
  now: () => Date.now(),
  elapsed: () => performance.now(),
  after(ms, run) {
    const timer = setTimeout(run, Math.min(ms, LONGEST_TIMER_MS));
    return () => clearTimeout(timer);
  },
};

/** Runs every `ms`, for the first time after `ms`. */
export function every(clock: Clock, ms: number, run: () => void): Cancel {
  const next = () => {
    cancel = clock.after(ms, next);
    run();
  };
  let cancel = clock.after(ms, next);
  return () => cancel();
}
