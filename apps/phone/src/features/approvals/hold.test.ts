/*
 * Drives a Hold through its presses with a clock that moves only when told, and reads the outcome
 * from its view store and from a mocked approval. The cases cover the exact length of a hold, the
 * ways it can be broken off, the owner check that may follow it, and what is left to show after a
 * failure.
 */
import '#/state/testing/mock-phone';
import { ManualClock, settle } from '@ruvo/client/testing/manual-clock';
import { beforeEach, expect, test, vi } from 'vitest';
import { setForeground } from '#/state/testing/phone';
import type { Confirmation } from './confirm-with-biometrics';
import { Hold } from './hold';

vi.mock('#/design/buttons/haptic', () => ({
  haptics: { send: vi.fn(), commit: vi.fn(), success: vi.fn(), warn: vi.fn() },
}));

let clock: ManualClock;
let hold: Hold;
const approve = vi.fn<() => unknown>();
const phase = () => hold.view.getState().phase;

// The reset also drops rejections that a test queued but didn't use.
beforeEach(() => {
  clock = new ManualClock();
  hold = new Hold(clock);
  approve.mockReset();
});

// The hold sleeps 950 ms and then 50 ms, so 999 ms is still inside the second sleep. The later
// press returns at once because the phase is "done", not "idle".
test('a finger that stays for a second approves once, however long it stays', async () => {
  void hold.press({ approve });
  await clock.advance(999);
  expect(phase()).toBe('holding');
  await clock.advance(1);
  expect(phase()).toBe('done');
  hold.release();
  void hold.press({ approve });
  await clock.advance(5000);
  expect(approve).toHaveBeenCalledOnce();
});

// Leaving aborts the first attempt, and the next press gets a controller of its own, so the 999 ms
// already held count for nothing.
test.each([
  ['lifts', () => hold.release()],
  ['loses its question', () => hold.end()],
  ['is interrupted by a call', () => setForeground(false)],
])(
  'a finger that %s after 999 ms approves nothing, and the next one needs a whole second',
  async (_, leave) => {
    void hold.press({ approve });
    await clock.advance(999);
    leave();
    expect(phase()).toBe('idle');
    void hold.press({ approve });
    await clock.advance(999);
    expect(approve).not.toHaveBeenCalled();
    await clock.advance(1);
    expect(approve).toHaveBeenCalledOnce();
  },
);

// Timers are collected here and run by hand. The first ends the 950 ms sleep; the release then
// arrives before the last 50 ms are over and aborts the attempt, so running the second timer
// approves nothing.
test('a phone that stood still hears of a finger that left before it approves', async () => {
  const timers: (() => void)[] = [];
  const after = (_: number, run: () => void) => {
    timers.push(run);
    return () => {};
  };
  const busy = new Hold(Object.assign(new ManualClock(), { after }));
  void busy.press({ approve });
  timers.shift()?.();
  await settle();
  busy.release();
  timers.shift()?.();
  await settle();
  expect(approve).not.toHaveBeenCalled();
});

test.each<[name: string, answer: Confirmation, end: boolean, approved: boolean, message: string | null]>([
  ['recognized', { ok: true }, false, true, null],
  ['recognized after the question has gone', { ok: true }, true, false, null],
  ['not recognized', { ok: false, reason: 'cancelled', message: 'Cancelled.' }, false, false, 'Cancelled.'],
])('an owner who is %s', async (_, answer, end, approved, message) => {
  // Replaced by the promise's resolver once confirm runs, which lets the test choose when the
  // owner's answer arrives.
  let reply = (_answer: Confirmation) => {};
  const confirm = () => new Promise<Confirmation>((resolve) => void (reply = resolve));
  void hold.press({ confirm, approve });
  await clock.advance(1000);
  expect(phase()).toBe('auth');
  // The finger may go now.
  hold.release();
  // Releasing stops only the "holding" phase, whereas end() also stops "auth", so a later positive
  // answer is ignored.
  expect(phase()).toBe('auth');
  if (end) hold.end();
  reply(answer);
  await clock.advance(0);
  expect(approve).toHaveBeenCalledTimes(approved ? 1 : 0);
  expect(hold.view.getState()).toEqual({ phase: approved ? 'done' : 'idle', message });
});

// The bare string has no message to show and gets the fallback, while an empty Error message stays
// empty. Each failure returns to "idle", and the next press clears the old message.
test('what fails says why, and can be held again', async () => {
  for (const [error, message] of [
    [new Error('The price has changed.'), 'The price has changed.'],
    ['no', 'Approval failed'],
    [new Error(''), ''],
  ]) {
    approve.mockRejectedValueOnce(error);
    void hold.press({ approve });
    expect(hold.view.getState().message).toBeNull();
    await clock.advance(1000);
    expect(hold.view.getState()).toEqual({ phase: 'idle', message });
  }
  void hold.press({ approve });
  await clock.advance(1000);
  expect(phase()).toBe('done');
});
