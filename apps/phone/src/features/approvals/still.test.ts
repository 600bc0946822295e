/*
 * Plays timed positions to a Still on a manual clock and checks, after the last look, whether it
 * counts as having stood.
 */
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { expect, test } from 'vitest';
import { Still } from './still';

/** Where it was when somebody looked. */
type Places = Record<number, number>;

// Movement is measured from the last place taken, not the last look. In the creep, 110 is 10 from
// 100, so standing begins anew at 400, and again at 800.
test.each<[what: string, places: Places, hasStood: boolean]>([
  ['has only just come', { 0: 100, 499: 100 }, false],
  ['stands', { 0: 100, 500: 100 }, true],
  ['was moved a while ago', { 0: 100, 600: 300, 1100: 300 }, true],
  ['has just been moved, and had stood for long', { 0: 100, 5000: 300 }, false],
  ['creeps', { 0: 100, 200: 105, 400: 110, 600: 115, 800: 120 }, false],
  ['trembles', { 0: 100, 200: 103, 400: 98, 600: 103 }, true],
])('what %s', async (_, places, hasStood) => {
  const clock = new ManualClock(0);
  const still = new Still(clock);
  still.come();
  for (const [at, y] of Object.entries(places)) {
    await clock.advance(Number(at) - clock.elapsed());
    still.look({ getBoundingClientRect: () => ({ x: 0, y }) as DOMRect });
  }
  expect(still.hasStood()).toBe(hasStood);
});
