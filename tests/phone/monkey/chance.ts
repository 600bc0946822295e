// Chance from a seed: the same words always lead to the same choice.
import { createHash } from 'node:crypto';

/** A number from 0 up to 1 that belongs to this text. */
export const chance = (text: string): number =>
  createHash('sha1').update(text).digest().readUInt32LE() / 2 ** 32;

/** Picks one of them, if there are any. What else there is to choose from seldom changes the choice. */
export function pick<T>(
  seed: string,
  options: readonly T[],
  nameOf: (option: T) => string = String,
  weightOf: (option: T) => number = () => 1,
): T | undefined {
  const scores = options.map((option) => chance(`${seed} ${nameOf(option)}`) ** (1 / weightOf(option)));
  return options[scores.indexOf(Math.max(...scores))];
}
