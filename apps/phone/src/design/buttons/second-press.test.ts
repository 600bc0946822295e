/*
 * Plays sequences of presses, waits and sheets against a clock moved by hand, and checks whether
 * the last press counts.
 */
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { expect, test, vi } from 'vitest';
import { clock } from '#/platform/clock';
import { comeOver, isMeantAt } from './second-press';

vi.mock('#/platform/clock', () => ({ clock: new ManualClock() }));
const time = clock as ManualClock;

/** Waits for so many milliseconds. A sheet comes and goes. */
type Step = number | 'press' | 'press elsewhere' | 'come' | 'go';

// In the fourth case the press that closes the sheet is newer than its opener, so its place is
// remembered and a repeat after 200 ms is dropped. In the last, no press came between, so closing
// clears the place.
test.each<[what: string, steps: Step[], lastCounts: boolean]>([
  ['in a sheet that has just come', ['press', 'come', 200, 'press'], false],
  ['elsewhere in it', ['press', 'come', 200, 'press elsewhere'], true],
  ['in one that can be read', ['press', 'come', 600, 'press'], true],
  ['below what it has closed', ['press elsewhere', 'come', 900, 'press', 'go', 200, 'press'], false],
  [
    'in what a menu has led to',
    ['press elsewhere', 'come', 900, 'press', 'go', 600, 'come', 200, 'press'],
    false,
  ],
  ['to see it again, after a key has closed it', ['press', 'come', 900, 'go', 200, 'press'], true],
])('a press %s', async (_, steps, lastCounts) => {
  let go = () => {};
  let counts = false;
  for (const step of steps) {
    // The two places are 200 points apart, far beyond the 24 that count as the same.
    if (typeof step === 'number') await time.advance(step);
    else if (step === 'come') go = comeOver();
    else if (step === 'go') go();
    else counts = isMeantAt({ pageX: 100, pageY: step === 'press' ? 100 : 300 });
  }
  expect(counts).toBe(lastCounts);
  // The module's state outlives a case, so this wait keeps its last change from swallowing the
  // next case's first press.
  await time.advance(1000);
});
