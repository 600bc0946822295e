/*
 * Holds the scheduler to exact numbers at a fixed time. `card` makes a known card, and `shown`
 * gives the labels of its four answers, with a fixed seed unless the options say otherwise. Where
 * `fuzz` is off, the days follow straight from the memory model; elsewhere the seed picks them
 * within a range. The last tests check the intervals, their labels and what counts as due.
 */
import type { CardState } from '@ruvo/protocol/learning/card-state';
import { expect, test } from 'vitest';
import { formatInterval, fuzzRange, seededRandom } from './intervals';
import { RATINGS } from './ratings';
import { dueCounts, isDue, next, preview, retrievability } from './scheduler';

const NOW = new Date('2026-03-04T12:00:00Z');
const DAY = 86_400_000;
const daysAgo = (days: number) => new Date(NOW.getTime() - days * DAY).toISOString();

/**
 * Last reviewed ten days ago, as many as its stability. The numbers expected below follow from
 * `lastReview`, not from `elapsedDays`.
 */
const card = (given: Partial<CardState>): CardState => ({
  due: daysAgo(0),
  stability: 10,
  difficulty: 5,
  elapsedDays: 3,
  scheduledDays: 10,
  reps: 5,
  lapses: 0,
  state: 'review',
  lastReview: daysAgo(10),
  ...given,
});

const shown = (state: CardState | null, options = {}) => {
  const all = preview(state, NOW, { seed: 'card-1', ...options });
  return RATINGS.map((rating) => all[rating].label);
};

test('a new card goes through its steps, or straight to days', () => {
  expect(shown(null)).toEqual(['1m', '6m', '10m', '17d']);
  const all = preview(null, NOW, { seed: 'card-1' });
  // These are 5.5 minutes, halfway between 1 and 10; the label rounds them up to 6m.
  expect(all[2].intervalMs).toBe(330_000);
  expect(all[3].state).toMatchObject({ state: 'learning', step: 1, stability: 3.173, reps: 1 });
  expect(all[3].state.difficulty).toBeCloseTo(5.28243, 4);
  expect(all[4].state).toMatchObject({ state: 'review', scheduledDays: 17, stability: 15.69105 });
  expect(all[4].state).not.toHaveProperty('step');
});

test('a known card is remembered for longer, or begins anew', () => {
  const all = preview(card({}), NOW, { fuzz: false });
  // Without fuzz the days are the rounded stability, as 32.9543 gives 33. Again gives 0, since the
  // card goes into its steps.
  expect(RATINGS.map((rating) => all[rating].state.scheduledDays)).toEqual([0, 15, 33, 79]);
  expect(all[1].state).toMatchObject({ state: 'relearning', step: 0, lapses: 1 });
  expect(RATINGS.map((rating) => all[rating].state.stability.toFixed(4))).toEqual([
    '2.1077',
    '15.3139',
    '32.9543',
    '78.6287',
  ]);
  expect(all[1].state.difficulty).toBeCloseTo(6.607, 3);
  // 33 / 30 rounds to 1 month, and 79 / 30 = 2.63 to 3.
  expect(shown(card({}), { fuzz: false }).slice(2)).toEqual(['1mo', '3mo']);
});

test.each([
  [
    'a learning card at its last step',
    card({ state: 'learning', step: 1 }),
    {},
    ['1m', '10m', 'days', 'days'],
  ],
  ['a relearning card', card({ state: 'relearning', step: 0 }), {}, ['10m', '15m', 'days', 'days']],
  ['a new card without steps', null, { learningSteps: [] }, ['days', 'days', 'days', 'days']],
  ['a lapse without steps', card({}), { relearningSteps: [] }, ['days', 'days', 'days', 'days']],
])('%s', (_, state, options, ends) => {
  // Months end in "mo", so a final "m" means minutes; anything longer counts as days.
  expect(
    shown(state, { fuzz: false, ...options }).map((label) => (label.endsWith('m') ? label : 'days')),
  ).toEqual(ends);
  if (state?.state !== 'review') return;
  expect(next(state, 1, NOW, options).state).toMatchObject({ state: 'review', lapses: 1 });
});

test('the answers keep their order, however the days fall', () => {
  for (let seed = 0; seed < 300; seed++) {
    const state = card({
      stability: 1 + (seed % 60),
      difficulty: 1 + (seed % 10),
      lastReview: daysAgo(seed % 40),
    });
    const all = preview(state, NOW, { seed: `${seed}` });
    // Hard and Good may fall on the same day, but Easy must come later than Good.
    expect(all[2].intervalMs).toBeLessThanOrEqual(all[3].intervalMs);
    expect(all[4].intervalMs).toBeGreaterThan(all[3].intervalMs);
    expect(preview(state, NOW, { seed: `${seed}` })).toEqual(all);
  }
});

test('chance and its range are those of the server', () => {
  expect([seededRandom('abc'), seededRandom('')]).toEqual([0.5166419988963753, 0.6112444521859288]);
  // For 16 days the delta is 1 + 0.15 * 4.5 + 0.1 * 9 = 2.575, which gives 13.425 and 18.575,
  // rounded to 13 and 19.
  expect([16, 3, 100].map((days) => fuzzRange(days))).toEqual([
    [13, 19],
    [2, 4],
    [93, 107],
  ]);
});

// Several pairs stand just below a limit and right at it. 59.5 minutes already read as 1h, since
// they would round to 60m.
test.each([
  [59_999, '<1m'],
  [89_999, '1m'],
  [90_000, '2m'],
  [3_569_999, '59m'],
  [3_570_000, '1h'],
  [84_599_999, '23h'],
  [84_600_000, '1d'],
  [29.5 * DAY, '1mo'],
  [365 * DAY - 1, '12mo'],
  [365 * DAY, '1y'],
  [547.5 * DAY, '1.5y'],
])('%d ms read "%s"', (ms, label) => {
  expect(formatInterval(ms)).toBe(label);
});

test('what is due', () => {
  const due = (ms: number) => card({ due: new Date(NOW.getTime() + ms).toISOString() });
  // A new card is due at once, and a known one from the very millisecond of its time.
  expect([null, due(0), due(1)].map((state) => isDue(state, NOW))).toEqual([true, true, false]);
  expect(dueCounts([null, card({ state: 'relearning' }), due(DAY)], NOW)).toEqual({
    new: 1,
    learning: 1,
    review: 0,
  });
  // After as many days as the stability, the curve gives (1 + 19 / 81) ** -0.5 = 0.9.
  expect(retrievability(card({}), NOW)).toBeCloseTo(0.9, 10);
  expect(retrievability(null, NOW)).toBe(0);
});
