// When a flashcard comes back after each of the four answers. The server decides with the same rules.

import type { CardState } from '@ruvo/protocol/learning/card-state';
import { DAY_MS, formatInterval, fuzzed, MINUTE_MS, seededRandom } from './intervals';
import { FSRS_DEFAULT_WEIGHTS, forgettingCurve, intervalFor, remembered, type Weights } from './memory-model';
import { RATINGS, type Rating } from './ratings';

/**
 * Each default is filled in where the option is used: `maxInterval`, `fuzz` and `seed` in
 * `preview`, the weights and `retention` in `outcomeOf`, the steps in `waitAfter`.
 */
interface Options {
  w?: Weights;
  /** How likely a card should still be known when it comes back. */
  retention?: number;
  /** In days. */
  maxInterval?: number;
  /** In minutes. */
  learningSteps?: readonly number[];
  /**
   * With an empty list a forgotten review card stays in review and gets days at once, though it
   * still counts as a lapse.
   */
  relearningSteps?: readonly number[];
  fuzz?: boolean;
  /** The card's id: its answers keep their labels until it is reviewed. */
  seed?: string;
}

/**
 * `due` equals `state.due`, and `intervalMs` is its distance from the moment of the answer.
 */
export interface Outcome {
  state: CardState;
  due: string;
  intervalMs: number;
  label: string;
}
export type Preview = Record<Rating, Outcome>;

/**
 * Zero stability marks a card without a memory yet; `outcomeOf` then treats it as new, whatever
 * its `state` says.
 */
export const newCardState = (now: Date): CardState => ({
  due: now.toISOString(),
  stability: 0,
  difficulty: 0,
  elapsedDays: 0,
  scheduledDays: 0,
  reps: 0,
  lapses: 0,
  state: 'new',
  lastReview: null,
  step: 0,
});

export const cardStateOr = (card: CardState | null | undefined, now: Date): CardState =>
  card ?? newCardState(now);

/** Null for a card that was never reviewed. */
function daysSince(lastReview: string | null, now: Date): number | null {
  if (!lastReview) return null;
  // Part days are dropped, so 47 hours count as 1, and a last review that lies in the future
  // counts as 0.
  return Math.max(0, Math.floor((now.getTime() - Date.parse(lastReview)) / DAY_MS));
}

/** Until the card comes back: a place in the steps of minutes, or whole days. */
type Wait = { minutes: number; step: number; state: 'learning' | 'relearning' } | { days: number };

/**
 * All four answers are worked out together, because the days of Hard and Easy are set against
 * those of Good.
 */
export function preview(card: CardState | null, now: Date, options: Options = {}): Preview {
  const { maxInterval = 36_500, fuzz = true, seed = now.toISOString() } = options;
  const before = cardStateOr(card, now);
  const outcomes = RATINGS.map((rating) => outcomeOf(before, rating, now, { ...options, maxInterval }));

  // Until the next answer raises `reps`, the same seed gives the same draws. Without a seed they
  // change with `now`.
  const chance = fuzz ? seededRandom(`${seed}:${before.reps}`) : null;
  const days = outcomes.map(({ wait }) => {
    // Waits in minutes aren't fuzzed. The null keeps the place, so that an index still stands for
    // the same rating.
    if (!('days' in wait)) return null;
    return chance === null ? wait.days : fuzzed(wait.days, chance, maxInterval);
  });
  // Relies on `RATINGS` running from 1 to 4.
  const [, hard, good, easy] = days;
  if (good != null) {
    if (hard != null) days[1] = Math.min(hard, good);
    // Easy comes at least a day after Good, unless the limit forbids it: 8 and 8 become 9 and 8,
    // but with Good at 36,500 both stay there.
    if (easy != null) days[3] = Math.min(Math.max(easy, good + 1), Math.max(maxInterval, good));
  }

  const results = outcomes.map(({ state, wait }, index): Outcome => {
    const scheduledDays = days[index] ?? 0;
    const intervalMs = 'days' in wait ? scheduledDays * DAY_MS : Math.round(wait.minutes * MINUTE_MS);
    const due = new Date(now.getTime() + intervalMs).toISOString();
    // Replaces the old `due` and `scheduledDays`, which `outcomeOf` carries over.
    return { state: { ...state, due, scheduledDays }, due, intervalMs, label: formatInterval(intervalMs) };
  });
  return Object.fromEntries(RATINGS.map((rating, index) => [rating, results[index]])) as Preview;
}

/** What the answer gives, and what each of the others would have given. */
export function next(card: CardState | null, rating: Rating, now: Date, options?: Options) {
  // Pass the same seed as for the preview on screen, or the fuzzed days may differ from the labels
  // shown.
  const all = preview(card, now, options);
  return { state: all[rating].state, preview: all };
}

function outcomeOf(
  before: CardState,
  rating: Rating,
  now: Date,
  options: Options & { maxInterval: number },
): { state: CardState; wait: Wait } {
  const { w = FSRS_DEFAULT_WEIGHTS, retention = 0.9, maxInterval } = options;
  const isNew = before.state === 'new' || before.stability <= 0;
  const days = daysSince(before.lastReview, now);
  const memory = remembered(w, isNew ? null : before, days, rating);
  const wait = waitAfter(before, isNew, rating, options) ?? {
    days: intervalFor(memory.stability, retention, maxInterval),
  };
  // `step` is taken out so that a card going to review keeps none; a wait in minutes puts its own
  // back.
  const { step: _step, ...rest } = before;
  // Another wrong answer during relearning is not a second lapse.
  const isLapse = before.state === 'review' && rating === 1;
  const state: CardState = {
    ...rest,
    ...memory,
    ...('days' in wait ? { state: 'review' } : { state: wait.state, step: wait.step }),
    elapsedDays: days ?? 0,
    reps: before.reps + 1,
    lapses: before.lapses + Number(isLapse),
    lastReview: now.toISOString(),
  };
  return { state, wait };
}

/** Null once the card is known for days. */
function waitAfter(
  { state, step = 0 }: CardState,
  isNew: boolean,
  rating: Rating,
  { learningSteps = [1, 10], relearningSteps = [10] }: Options,
): Wait | null {
  if (state === 'review') {
    const [first] = relearningSteps;
    return rating === 1 && first !== undefined ? { minutes: first, step: 0, state: 'relearning' } : null;
  }
  const stage = state === 'relearning' ? state : 'learning';
  const steps = stage === 'relearning' ? relearningSteps : learningSteps;
  // A new card starts at the first step, even if it holds another.
  const place = stage === 'learning' && isNew ? 0 : step;
  // Past the last step there is no wait in minutes, and the card moves on to days.
  const at = (index: number): Wait | null => {
    const minutes = steps[index];
    return minutes === undefined ? null : { minutes, step: index, state: stage };
  };
  if (rating === 4) return null;
  if (rating === 1) return at(0);
  if (steps[place] === undefined) return null;
  // With steps of 1 and 10 minutes, the first Good on a new card gives 10 minutes and the second
  // gives days.
  if (rating === 3) return at(place + 1);
  // Hard repeats the current step. At the first one it waits (1 + 10) / 2 = 5.5 minutes, or 15
  // with the single relearning step of 10.
  return place > 0 ? at(place) : { minutes: hardAtFirst(steps), step: 0, state: stage };
}

/** Between the first step and the second. */
function hardAtFirst([first = 0, second]: readonly number[]): number {
  return second === undefined ? first * 1.5 : (first + second) / 2;
}

/** The chance that the card is still known. */
export function retrievability(card: CardState | null | undefined, now: Date): number {
  const days = daysSince(card?.lastReview ?? null, now);
  return card && days !== null && card.stability > 0 ? forgettingCurve(days, card.stability) : 0;
}

/**
 * Negated so that a date that can't be read, which compares as NaN, makes the card due.
 */
export const isDue = (card: CardState | null | undefined, now: Date) =>
  !card || !(Date.parse(card.due) > now.getTime());

export function dueCounts(cards: readonly (CardState | null | undefined)[], now: Date) {
  const counts = { new: 0, learning: 0, review: 0 };
  for (const card of cards) {
    if (!isDue(card, now)) continue;
    const state = card?.state ?? 'new';
    // A missing card counts as new, and relearning has no count of its own.
    counts[state === 'relearning' ? 'learning' : state] += 1;
  }
  return counts;
}
