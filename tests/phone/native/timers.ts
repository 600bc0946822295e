// Timers and frames. The clock stands in the process outside, which stops the app's timers while it is in the
// background.
import { call, forget, run, tell } from './host';

const FRAME_MS = 16;
const begun = Date.now();

type Work = (...values: unknown[]) => void;

/** Milliseconds since the app began. */
export const now = () => Date.now() - begun;

function after(ms: number, work: () => void, ofApp = false): number {
  const timer = call('timer', { ms: Math.max(0, Number(ms) || 0), ofApp }, () => {
    forget(timer);
    run(work);
  });
  return timer;
}

function end(timer: unknown) {
  if (typeof timer === 'number' && forget(timer)) tell('endTimer', { call: timer });
}

/** For the phone itself: these go on in the background. */
export const setTimeout = (work: Work, ms: number) => void after(ms, () => work());
export const nextFrame = (work: (time: number) => void) => after(FRAME_MS, () => work(now()));

/** The timer that an interval waits for now, by the number that the app knows it by. */
const repeated = new Map<unknown, number>();

/** What React Native puts into the global scope before the app's code runs. */
export const appTimers = {
  setTimeout: (work: Work, ms: number, ...values: unknown[]) => after(ms, () => work(...values), true),
  clearTimeout: end,
  setInterval(work: Work, ms: number, ...values: unknown[]) {
    const again = () => {
      repeated.set(interval, after(ms, again, true));
      work(...values);
    };
    const interval = after(ms, again, true);
    repeated.set(interval, interval);
    return interval;
  },
  clearInterval(interval: unknown) {
    end(repeated.get(interval));
    repeated.delete(interval);
  },
  requestAnimationFrame: (work: (time: number) => void) => after(FRAME_MS, () => work(now()), true),
  cancelAnimationFrame: end,
  nativePerformanceNow: now,
};
