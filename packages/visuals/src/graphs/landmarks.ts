// What people look for in a curve: where it turns, and where it is zero.

import type { Point } from './trace';

type Heights = (x: number) => number;

const STEPS = 400;
/** Curves like to turn at round numbers: between two places of the same height a turn would go unseen. */
const OFF_ROUND = 0.382;
const LOOKS = 50;

/** Where to look at a curve between two places, from left to right. */
export const looksBetween = (from: number, to: number): number[] =>
  Array.from({ length: STEPS }, (_, step) => from + ((step + OFF_ROUND) * (to - from)) / STEPS);

/** The turns and zeros of a curve, from left to right, found by looking at it in these places. */
export function landmarks(heightAt: Heights, looks: readonly number[]): Point[] {
  const found: Point[] = [];
  let before = Number.NaN;
  let last = Number.NaN;
  for (const [index, x] of looks.entries()) {
    const y = heightAt(x);
    const zero = last * y < 0 ? zeroBetween(heightAt, looks[index - 1]!, x) : null;
    const isTurn = (last - before) * (y - last) < 0 && Math.abs(y - last) > Math.abs(y) * 1e-9;
    const turn = isTurn ? turnBetween(heightAt, looks[index - 2]!, x, Math.sign(last - before)) : null;
    if (turn) found.push(turn);
    if (zero) found.push(zero);
    [before, last] = [last, y];
  }
  return found;
}

/** Where the curve goes through zero, rather than jumping over it. */
function zeroBetween(heightAt: Heights, from: number, to: number): Point | null {
  let [a, b] = [from, to];
  const first = heightAt(a);
  for (let look = 0; look < LOOKS; look++) {
    const middle = (a + b) / 2;
    if (heightAt(middle) * first > 0) a = middle;
    else b = middle;
  }
  return Math.abs(heightAt(a)) < Math.abs(first) / 100 ? { x: a, y: 0 } : null;
}

/** The highest place between two others, or with `side` -1 the lowest, unless the curve has no end there. */
function turnBetween(heightAt: Heights, from: number, to: number, side: number): Point | null {
  let [a, b] = [from, to];
  for (let look = 0; look < LOOKS; look++) {
    const third = (b - a) / 3;
    if (side * heightAt(a + third) < side * heightAt(b - third)) a += third;
    else b -= third;
  }
  const y = heightAt(a);
  const beside = (to - from) / 1e4;
  const rise = Math.abs(y - heightAt(from));
  const isReached = [a - beside, a + beside].some((x) => Math.abs(heightAt(x) - y) <= rise / 10);
  return isReached ? { x: a, y } : null;
}
