/*
 * Checks that `elapsed` counts sleep but no new setting of the clock. Advancing the fake timers
 * moves clock and timer together, and `jump` only the clock.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { elapsed } from './elapsed';

/**
 * Hoisted because the mock's factory needs it before the rest of this module runs.
 */
const app = vi.hoisted(() => ({ inFront: true, tell: () => {} }));
vi.mock('./foreground', () => ({
  inForeground: () => app.inFront,
  onForegroundChange(listener: () => void) {
    app.tell = listener;
  },
}));

const HOUR = 3_600_000;

function show(inFront: boolean) {
  app.inFront = inFront;
  app.tell();
}

/** The clock goes on, and the engine's timer doesn't. */
const jump = (ms: number) => vi.setSystemTime(Date.now() + ms);

beforeEach(() => {
  vi.useFakeTimers();
  // `elapsed` keeps its state between cases, so this settles what the last jump left.
  show(true);
});

test.each<[string, () => void, number]>([
  ['a clock that is set forward', () => jump(HOUR), 0],
  ['a clock that is set back', () => jump(-HOUR), 0],
  [
    'an hour asleep',
    () => {
      show(false);
      jump(HOUR);
      show(true);
    },
    HOUR,
  ],
  [
    'a clock that is set before the phone sleeps',
    () => {
      // Going out of sight takes in these two hours uncounted, so only the hour after it is added.
      jump(-2 * HOUR);
      show(false);
      jump(HOUR);
      show(true);
    },
    HOUR,
  ],
])('%s', (_case, happens, counted) => {
  const before = elapsed();
  vi.advanceTimersByTime(5000);
  happens();
  expect(Math.round(elapsed() - before)).toBe(5000 + counted);
});
