/*
 * Drives `newestWins` with a manual clock and a loader whose answers each test gives by hand.
 * `answers` holds one function per run that has begun, and `kept` the numbers of the runs whose
 * answer still counted.
 */
import { ManualClock, settle } from '@ruvo/client/testing/manual-clock';
import { beforeEach, expect, test } from 'vitest';
import { beginAccount, endAccount } from './account-signal';
import { newestWins } from './newest-wins';

function setUp() {
  const clock = new ManualClock();
  const answers: ((fails?: boolean) => void)[] = [];
  const kept: number[] = [];
  let runs = 0;
  const refresh = newestWins(async (signal) => {
    const run = ++runs;
    // A truthy argument makes the run report that it has learned nothing. Without one it succeeds.
    if (await new Promise((resolve) => answers.push(resolve))) return false;
    if (!signal.aborted) kept.push(run);
  }, clock);
  return { clock, answers, kept, refresh };
}

beforeEach(() => {
  // `beginAccount` does nothing while an account is on, so ending it first gives each test a new
  // signal.
  endAccount();
  beginAccount();
});

test('requests made during a run share one more run after it', async () => {
  const { answers, kept, refresh } = setUp();
  void refresh();
  const later = Promise.all([refresh(), refresh()]);
  expect(answers).toHaveLength(1);
  answers[0]?.();
  await settle();
  expect(answers).toHaveLength(2);
  answers[1]?.();
  await later;
  expect(kept).toEqual([1, 2]);
});

test.each<[what: string, ends: { run: number; fails?: boolean }[], kept: number[]]>([
  ['counts until a newer one has answered', [{ run: 0 }, { run: 1 }], [1, 2]],
  ['is dropped after that', [{ run: 1 }, { run: 0 }], [2]],
  ['counts when the newer one fails', [{ run: 1, fails: true }, { run: 0 }], [1]],
  ['is dropped after a third one', [{ run: 1, fails: true }, { run: 2 }, { run: 0 }], [3]],
])('nobody waits for a slow run, and its answer %s', async (_, ends, expected) => {
  const { answers, kept, refresh, clock } = setUp();
  void refresh();
  // Far beyond the loader's patience of 15 seconds, so the next request waits 0 ms for the slow
  // run.
  await clock.advance(60_000);
  for (const { run, fails } of ends) {
    if (!answers[run]) void refresh();
    await clock.advance(0);
    answers[run]?.(fails);
    await settle();
  }
  expect(kept).toEqual(expected);
});

test('a clock that was set back makes nobody wait for longer', async () => {
  const { answers, refresh, clock } = setUp();
  void refresh();
  // Patience is measured by elapsed time. By the time of day, the wait would grow by as much as
  // the clock went back.
  clock.set(-3_600_000);
  void refresh();
  await clock.advance(60_000);
  expect(answers).toHaveLength(2);
});

test('the next account doesn’t wait for the one before', async () => {
  const { answers, kept, refresh } = setUp();
  void refresh();
  void refresh();
  endAccount();
  await refresh();
  expect(answers).toHaveLength(1);
  beginAccount();
  void refresh();
  for (const answer of answers) answer();
  await settle();
  // Run 1 belongs to the ended account, so its answer is dropped, and the run queued behind it
  // never starts.
  expect(kept).toEqual([2]);
  expect(answers).toHaveLength(2);
});
