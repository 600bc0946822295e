/*
 * Checks what a countdown's label says at a given moment, and how AnswerCountdown keeps the server
 * holding it. The table calls cardTimerView directly. The other tests build a phone and a server
 * with begin(), start follow() and move a manual clock, on which ticks, replies and time limits
 * all run. Each reply carries the state from when its request left, so late and lost replies can
 * be played through.
 */
import type { AnswerTimerState } from '@ruvo/client/chats/answer-timers';
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { expect, test, vi } from 'vitest';
import { AnswerCountdown } from './answer-countdown';
import { cardTimerView, timerLabel } from './timer-view';

const card = { id: 'q', seconds: 20, paused: true, remainingMs: 20_000 };
/**
 * The server holds the card for 10 s after this state, and 20 s remain from then on. At 12,500 ms
 * the hold has been over for 2,500 ms, which leaves 17,500 ms, shown as 18 s.
 */
const timer: AnswerTimerState = { enabled: true, holdMs: 10_000, cards: [card] };

test.each([
  [
    'is held while the server holds it',
    {},
    {},
    9999,
    "Paused while you're here · allows once in 20 s if you leave",
  ],
  ['runs once the server lets go, whatever it said before', {}, {}, 12_500, 'Allows once in 18 s'],
  ['never falls below nothing', { paused: false, remainingMs: 1 }, {}, 5000, 'Allows once in 0 s'],
  ['waits where it may not allow', { floor: 'money' }, {}, 0, 'Waits for you'],
  ['isn’t there when it is off', {}, { enabled: false }, 0, null],
  [
    'runs all the same when it is forced',
    { forced: true },
    { enabled: false },
    10_001,
    'Allows once in 20 s',
  ],
  ['of another question says nothing', { id: 'other' }, {}, 0, null],
])('a countdown %s', (_, change, state, later, label) => {
  const view = cardTimerView(
    { ...timer, cards: [{ ...card, ...change }], ...state },
    1000,
    'q',
    1000 + later,
  );
  expect(view && timerLabel(view)).toBe(label);
});

function begin() {
  const clock = new ManualClock();
  const phone = { inFront: true, answersAfter: 0, online: true };
  let enabled = true;
  const begun = clock.now();
  const holds: number[] = [];
  // The delay is read when the request leaves, the connection when the reply is due. Going offline
  // in between loses the reply.
  const answer = async <T>(value: T): Promise<T> => {
    await new Promise<void>((resolve) => void clock.after(phone.answersAfter, resolve));
    if (!phone.online) throw new TypeError('No network');
    return value;
  };
  const client = {
    holdAnswerTimer: vi.fn(() => {
      // Noted when the request leaves, not when it is answered, in milliseconds since begin().
      holds.push(clock.now() - begun);
      return answer({ ...timer, enabled });
    }),
    setAnswerTimer: vi.fn((_sessionId: string, settings: { enabled: boolean }) => {
      // Turning it off sticks only when the phone is online as the request leaves, and nothing
      // turns it on again.
      enabled &&= settings.enabled || !phone.online;
      return answer({ ...timer, enabled });
    }),
  };
  const world = { client, clock, inForeground: () => phone.inFront };
  const countdown = new AnswerCountdown(world, 'chat', 'q');
  const label = () => {
    const { view } = countdown.state.getState();
    return view && timerLabel(view);
  };
  return { clock, phone, client, holds, countdown, label };
}

test('the server is asked to hold at once, then every two seconds, while somebody can see the question', async () => {
  const { clock, phone, holds, countdown } = begin();
  const stop = countdown.follow();
  await clock.advance(4500);
  expect(holds).toEqual([0, 2000, 4000]);

  phone.answersAfter = 3200;
  await clock.advance(5000);
  // The hold of 6000 is answered at 9200, so the ticks at 8000 and 9000 send none. splice takes it
  // out again and leaves the first three.
  expect(holds.splice(3)).toEqual([6000]);

  phone.inFront = false;
  await clock.advance(10_000);
  phone.inFront = true;
  await clock.advance(1000);
  // Back in front at 19,500, the next tick holds at once: the ticks in the background went on
  // counting.
  expect(holds.splice(3)).toEqual([20_000]);

  stop();
  await clock.advance(10_000);
  expect(holds).toHaveLength(3);
});

test('a hold that doesn’t arrive holds nothing, and the card says so', async () => {
  const { clock, phone, countdown, label } = begin();
  countdown.follow();
  await clock.advance(500);
  expect(label()).toContain('Paused');
  phone.online = false;
  await clock.advance(14_500);
  // The last reply is from 0 ms. Its hold ended at 10,000, and 5 of the 20 seconds have run by
  // 15,000.
  expect(label()).toBe('Allows once in 15 s');
});

test('a request that is never answered keeps the next one back for five seconds only', async () => {
  const { clock, phone, holds, countdown } = begin();
  phone.answersAfter = 60_000;
  countdown.follow();
  await clock.advance(500);
  phone.answersAfter = 0;
  await clock.advance(6000);
  // The first request is given up at 5000, and the tick at that moment sends the next.
  expect(holds).toEqual([0, 5000]);
});

test.each([-3_600_000, 3_600_000])('a phone’s clock that is set by %i ms changes nothing', async (by) => {
  const { clock, phone, countdown, label } = begin();
  countdown.follow();
  await clock.advance(500);
  phone.online = false;
  await clock.advance(9500);
  // Only the time of day jumps. The countdown reckons with elapsed(), so 15 s are left as without
  // the change.
  clock.set(by);
  await clock.advance(5000);
  expect(label()).toBe('Allows once in 15 s');
});

test('"Wait for me" ends the countdown, or says that it didn’t', async () => {
  const { clock, phone, countdown, label } = begin();
  countdown.follow();
  await clock.advance(500);
  phone.online = false;
  void countdown.waitForMe();
  expect(countdown.state.getState().waiting).toBe('asked');
  // Moving by nothing lets a reply without delay come in, but no further tick.
  await clock.advance(0);
  expect(countdown.state.getState().waiting).toBe('refused');
  expect(label()).toContain('allows once');

  phone.online = true;
  phone.answersAfter = 900;
  // The tick at 2000 sends a hold whose reply, due at 2900, still says enabled.
  await clock.advance(1500);
  // The hold that has just left will be answered later, with what held before.
  phone.answersAfter = 0;
  void countdown.waitForMe();
  await clock.advance(0);
  expect(countdown.state.getState()).toEqual({ view: null, waiting: null });
  await clock.advance(950);
  // That reply has come by 2950, but its request is older than the one from waitForMe, so #ask
  // drops it.
  expect(label()).toBeNull();
  await clock.advance(5000);
  expect(label()).toBeNull();
});
