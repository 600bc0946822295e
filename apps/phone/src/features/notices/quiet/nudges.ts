// Shows what is new, or holds it until quiet hours are over.

import { clock } from '#/platform/clock';
import { onForegroundChange } from '#/platform/foreground';
import { accountSignal } from '#/state/account/account-signal';
import { devicePref } from '#/state/storage/device-pref';
import { hold, type Nudge, parseHeld, release } from './held-nudges';
import { decide, quietPrefs } from './quiet-hours';

const held = devicePref('ostrel.nudges.held.v1', parseHeld);

const WAIT_MIN_MS = 1000;
/** Timers can't count further. */
const WAIT_MAX_MS = 2 ** 31 - 1;

type Sink = (nudge: Nudge) => void;
let sink: Sink | null = null;
let stopWaiting = () => {};

const loaded = () => Promise.all([quietPrefs.ready, held.ready]);

/**
 * The signal is taken before the first await. If the account ends while the prefs load, the nudge
 * is neither shown nor stored for the next one.
 */
export async function nudge(one: Nudge, now = clock.now()): Promise<'delivered' | 'held'> {
  const account = accountSignal();
  await loaded();
  if (decide(one.kind, new Date(now), quietPrefs.get()).deliver) {
    if (!account.aborted) sink?.(one);
    return 'delivered';
  }
  if (!account.aborted) {
    held.set(hold(held.get(), one));
    awaitEnd(now);
  }
  return 'held';
}

/** Shows whatever needn't wait any longer. */
export async function flushHeldNudges(now?: number) {
  await loaded();
  const moment = now ?? clock.now();
  // Without a sink everything stays held; setNudgeSink flushes once it has set one.
  if (!sink || held.get().length === 0) return;
  const { due, held: kept } = release(held.get(), new Date(moment), quietPrefs.get());
  // Stored before the sink is called, so that a flush set off meanwhile doesn't find the due ones
  // again.
  held.set(kept);
  for (const one of due) sink(one);
  awaitEnd(moment);
}

/**
 * Keeps at most one timer, for the end of the current quiet hours. "reminder" isn't urgent, so the
 * decision depends on the time alone: at 22:00 with an end at 7:00 the wait is nine hours, or
 * 32,400,000 ms.
 */
function awaitEnd(now: number) {
  stopWaiting();
  const decision = decide('reminder', new Date(now), quietPrefs.get());
  if (decision.deliver || held.get().length === 0) return;
  const wait = Math.min(WAIT_MAX_MS, Math.max(WAIT_MIN_MS, decision.releaseAt - now));
  stopWaiting = clock.after(wait, () => void flushHeldNudges());
}

/** Shows nudges from now on, until the returned function is called. */
export function setNudgeSink(show: Sink): () => void {
  sink = show;
  const ends = [
    onForegroundChange((isInFront) => void (isInFront && flushHeldNudges())),
    quietPrefs.subscribe(() => void flushHeldNudges()),
  ];
  void flushHeldNudges();
  return () => {
    for (const end of ends) end();
    stopWaiting();
    sink = null;
  };
}

export async function wipeNudges(): Promise<void> {
  stopWaiting();
  // Goes before the quiet hours, which are off by default: with those reset first, a flush would
  // find every held nudge due.
  await held.reset();
  await quietPrefs.reset();
}
