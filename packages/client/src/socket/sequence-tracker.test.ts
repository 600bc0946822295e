/*
 * Checks how holes in a socket's frame numbers are counted and reported, on a clock that moves
 * only when told to. Each test gets a fresh clock, list and tracker; the tracker's callback pushes
 * the count it reports onto the list. An empty list therefore means that no gap was told so far.
 */
import { beforeEach, expect, test } from 'vitest';
import { ManualClock } from '../testing/manual-clock';
import { EventSeqTracker } from './sequence-tracker';

let clock: ManualClock;
let gaps: number[];
let tracker: EventSeqTracker;

beforeEach(() => {
  clock = new ManualClock();
  gaps = [];
  tracker = new EventSeqTracker((missing) => gaps.push(missing), { clock });
});

test.each<[string, unknown[], number[]]>([
  ['nothing for a row without holes', [5, 6, 7], []],
  ['nothing when the missing one arrives late', [1, 3, 2], []],
  ['one that never came', [1, 3], [1]],
  ['all holes together', [1, 3, 40], [37]],
  ['the holes that remain', [1, 5, 3], [2]],
  ['nothing for repetitions and for what is no number of a frame', [5, 5, 0, -1, 8.5, '9', undefined, 6], []],
  ['nothing when the server counts anew', [50_000, 3, 4], []],
])('reports %s', async (_, numbers, missing) => {
  for (const seq of numbers) tracker.note(seq);
  expect(gaps).toEqual([]);
  await clock.advance(1500);
  expect(gaps).toEqual(missing);
});

// 66 after 1 leaves 2 to 65 open: 64 holes, just within the limit. 68 adds 67 as the 65th, so the
// count is told at once and the timer is dropped along with the holes.
test('waits for 64 missing frames but not for more', async () => {
  tracker.note(1);
  tracker.note(66);
  expect(tracker.pending).toBe(64);
  tracker.note(68);
  expect(gaps).toEqual([65]);
  expect(tracker.pending).toBe(0);
  await clock.advance(5000);
  expect(gaps).toEqual([65]);
});

test('under a steady loss, the first hole decides when to report', async () => {
  // The timer starts when 3 comes, at 500 ms, and fires at 2000 ms, after 7. By then 2, 4 and 6
  // are open, hence one report of 3; hole 8 starts a timer that is still running at the end.
  for (let seq = 1; seq <= 9; seq += 2) {
    tracker.note(seq);
    await clock.advance(500);
  }
  expect(gaps).toEqual([3]);
});

test('forgets all with a new socket', async () => {
  tracker.note(1);
  tracker.note(3);
  tracker.reset();
  tracker.note(90);
  await clock.advance(1500);
  expect(gaps).toEqual([]);
});
