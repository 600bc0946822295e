/*
 * Checks that `ServerTime` ignores an answer without a date, corrects a phone clock that is an
 * hour off, and then keeps its estimate when the phone's clock is changed or sleeps.
 */
import { expect, test } from 'vitest';
import { ManualClock } from '../testing/manual-clock';
import { ServerTime } from './server-time';

const HOUR = 3_600_000;

test('the server’s clock is followed, however wrong the phone’s is, and only as far as it is known', async () => {
  const clock = new ManualClock();
  const time = new ServerTime(clock);
  /** What the phone gets wrong. */
  const off = () => time.now() - clock.elapsed();
  /** The header leaves out the milliseconds. */
  async function answer(tookMs: number) {
    const askedAt = clock.elapsed();
    await clock.advance(tookMs / 2);
    const headers = { date: new Date(clock.elapsed()).toUTCString() };
    await clock.advance(tookMs / 2);
    time.hear(new Response(null, { headers }), askedAt);
  }

  clock.set(HOUR);
  expect(off()).toBe(HOUR);
  time.hear(new Response(), clock.elapsed());
  expect(off()).toBe(HOUR);
  await clock.advance(400);
  await answer(200);
  expect(Math.abs(off())).toBeLessThan(1100);
  clock.set(-3 * HOUR);
  const known = off();
  // A slow answer proves nothing.
  await answer(30_000);
  // The 30 seconds of waiting and the cut-off milliseconds leave a window 31,000 ms wide; the
  // known lead lies inside it and stays.
  expect(off()).toBe(known);
  clock.sleep(HOUR);
  expect(off()).toBe(known);
});
