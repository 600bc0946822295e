import { ManualClock, settle } from '@ruvo/client/testing/manual-clock';
import { beforeEach, expect, test } from 'vitest';
import { beginAccount, endAccount } from './account-signal';
import { newestWins } from './newest-wins';

function setUp() {
  const clock = new ManualClock();
  const answers: (() => void)[] = [];
  const kept: number[] = [];
  let runs = 0;
  const refresh = newestWins(async (signal) => {
    const run = ++runs;
    await new Promise<void>((resolve) => answers.push(resolve));
    if (!signal.aborted) kept.push(run);
  }, clock);
  return { clock, answers, kept, refresh };
}

beforeEach(() => {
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

test.each([
  ['counts until a newer one has answered', [0, 1], [1, 2]],
  ['is dropped after that', [1, 0], [2]],
])('nobody waits for a slow run, and its answer %s', async (_, order, expected) => {
  const { answers, kept, refresh, clock } = setUp();
  void refresh();
  await clock.advance(60_000);
  void refresh();
  await clock.advance(0);
  for (const run of order) {
    answers[run]?.();
    await settle();
  }
  expect(kept).toEqual(expected);
});

test('a clock that was set back makes nobody wait for longer', async () => {
  const { answers, refresh, clock } = setUp();
  void refresh();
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
  expect(kept).toEqual([2]);
  expect(answers).toHaveLength(2);
});
