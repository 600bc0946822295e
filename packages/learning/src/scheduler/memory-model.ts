// How well a card is remembered: its stability in days, and its difficulty from 1 to 10. This is FSRS, the "free spaced
// repetition scheduler", with its 19 weights. The server uses the same numbers.

import type { Rating } from './ratings';

export const FSRS_DEFAULT_WEIGHTS = [
  0.40255, 1.18385, 3.173, 15.69105, 7.1949, 0.5345, 1.4604, 0.0046, 1.54575, 0.1192, 1.01925, 1.9395, 0.11,
  0.29605, 2.2698, 0.2315, 2.9898, 0.51655, 0.6621,
] as const;
export type Weights = readonly number[];

const FSRS_DECAY = -0.5;
const FSRS_FACTOR = 19 / 81;
const LEAST_STABILITY = 0.01;

/** The chance to remember after so many days. */
export const forgettingCurve = (days: number, stability: number) =>
  (1 + (FSRS_FACTOR * days) / stability) ** FSRS_DECAY;

/** After so many days that chance has sunk to `retention`. */
export const intervalFor = (stability: number, retention: number, most: number) =>
  Math.min(most, Math.max(1, Math.round((stability / FSRS_FACTOR) * (retention ** (1 / FSRS_DECAY) - 1))));

interface Memory {
  stability: number;
  difficulty: number;
}

const between1And10 = (value: number) => Math.min(10, Math.max(1, value));

const at = (w: Weights, index: number) => w[index] ?? 0;

const initialDifficulty = (w: Weights, rating: number) =>
  between1And10(at(w, 4) - Math.exp(at(w, 5) * (rating - 1)) + 1);

const initialMemory = (w: Weights, rating: Rating): Memory => ({
  stability: Math.max(at(w, rating - 1), 0.1),
  difficulty: initialDifficulty(w, rating),
});

function nextDifficulty(w: Weights, difficulty: number, rating: Rating): number {
  const changed = difficulty + ((10 - difficulty) * (-at(w, 6) * (rating - 3))) / 9;
  return between1And10(at(w, 7) * initialDifficulty(w, 4) + (1 - at(w, 7)) * changed);
}

function afterRecall(w: Weights, { difficulty, stability }: Memory, chance: number, rating: Rating): number {
  const hard = rating === 2 ? at(w, 15) : 1;
  const easy = rating === 4 ? at(w, 16) : 1;
  const gain =
    Math.exp(at(w, 8)) *
    (11 - difficulty) *
    stability ** -at(w, 9) *
    (Math.exp((1 - chance) * at(w, 10)) - 1);
  return stability * (1 + gain * hard * easy);
}

function afterLapse(w: Weights, { difficulty, stability }: Memory, chance: number): number {
  const left =
    at(w, 11) *
    difficulty ** -at(w, 12) *
    ((stability + 1) ** at(w, 13) - 1) *
    Math.exp((1 - chance) * at(w, 14));
  return Math.min(left, stability / Math.exp(at(w, 17) * at(w, 18)));
}

const onTheSameDay = (w: Weights, stability: number, rating: Rating) =>
  stability * Math.exp(at(w, 17) * (rating - 3 + at(w, 18)));

/** `days` since the last review; null for a card that has none. */
export function remembered(w: Weights, memory: Memory | null, days: number | null, rating: Rating): Memory {
  const next = memory ? relearned(w, memory, days, rating) : initialMemory(w, rating);
  return { ...next, stability: Math.max(LEAST_STABILITY, next.stability) };
}

function relearned(w: Weights, memory: Memory, days: number | null, rating: Rating): Memory {
  const difficulty = nextDifficulty(w, memory.difficulty, rating);
  if (days === 0) return { difficulty, stability: onTheSameDay(w, memory.stability, rating) };
  const chance = days === null ? 0 : forgettingCurve(days, memory.stability);
  const stability = rating === 1 ? afterLapse(w, memory, chance) : afterRecall(w, memory, chance, rating);
  return { difficulty, stability };
}
