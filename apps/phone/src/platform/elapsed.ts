// How long something takes, on devices that sleep and whose clocks are set. The engine's own timer stands still while the
// device sleeps, and the clock can't tell sleep from a new setting. But nothing on screen sleeps: so what the clock gains on
// the timer counts only when it happened out of sight.

import { inForeground, onForegroundChange } from './foreground';

/** The two never agree to the millisecond. */
const NOISE_MS = 1000;

const leadOfClock = () => Date.now() - performance.now();

let lead = leadOfClock();
let slept = 0;
let wasOutOfSight = false;

/** Milliseconds since the start of the app. */
export function elapsed(): number {
  const gained = leadOfClock() - lead;
  if (Math.abs(gained) > NOISE_MS) {
    lead += gained;
    if (wasOutOfSight) slept += Math.max(0, gained);
  }
  wasOutOfSight = !inForeground();
  return performance.now() + slept;
}

onForegroundChange(elapsed);
