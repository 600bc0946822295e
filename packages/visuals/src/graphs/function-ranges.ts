// How much of a function is worth seeing: its turns and zeros, and what they stand in.

import type { ItemCurve } from './item-curve';
import { landmarks, looksBetween } from './landmarks';
import type { Point } from './trace';

export type Range = readonly [low: number, high: number];

export const USUAL: Range = [-10, 10];
const FARTHER = [10, 100];
/** A curve with more landmarks than that goes up and down for ever. */
const MOST = 8;
const ENOUGH = 5;

const spanOf = (values: number[]): Range => [Math.min(...values), Math.max(...values)];

/** How far a function without a domain is shown: as usual, unless there is more to see farther out. */
export function widthOf({ at }: ItemCurve): Range {
  const heightAt = (x: number) => at(x).y;
  let looks = looksBetween(...USUAL);
  let marks = landmarks(heightAt, looks);
  const near = marks.length;
  for (const from of FARTHER) {
    if (marks.length > MOST) break;
    // In one row: many curves have a landmark at 10 or 100, where these ranges meet.
    looks = [...looksBetween(-10 * from, -from), ...looks, ...looksBetween(from, 10 * from)];
    marks = landmarks(heightAt, looks);
  }
  const places = marks.map(({ x }) => x).sort((a, b) => Math.abs(a) - Math.abs(b));
  const telling = places.length > MOST ? places.slice(0, Math.max(near, ENOUGH)) : places;
  if (telling.length > near) {
    const [low, high] = spanOf([0, ...telling]);
    const room = (high - low) / 4;
    return [low - room, high + room];
  }
  const begin = [10, ...FARTHER.map((from) => 10 * from)].find((x) =>
    [-x, x].some((end) => Number.isFinite(heightAt(end))),
  );
  return begin ? [-begin, begin] : USUAL;
}

/** The heights of a function that belong into the picture, of these points on it. */
export function tellingHeights({ at, from, to }: ItemCurve, points: Point[]): number[] {
  const marks = landmarks((x) => at(x).y, looksBetween(from, to)).map(({ y }) => y);
  const heights = points.map(({ y }) => y);
  const [low, high] = spanOf(marks);
  const beside = 3 * (high - low);
  const isFlat = !(beside > 1e-6 * Math.max(-low, high));
  const seen = isFlat
    ? withoutExtremes(heights)
    : heights.filter((y) => y >= low - beside && y <= high + beside);
  return [...marks, ...seen];
}

/** Leaves out what shoots off to infinity, or the rest would lie flat. */
function withoutExtremes(values: number[]): number[] {
  // Phones know no "toSorted".
  const sorted = [...values].sort((a, b) => a - b);
  const [low, high] = [sorted[Math.floor(sorted.length * 0.1)]!, sorted[Math.floor(sorted.length * 0.9)]!];
  const reach = 2 * (high - low);
  return sorted.filter((value) => value >= low - reach && value <= high + reach);
}

/** Comes nearer where all that can be seen stands in a small part of the picture. */
export function narrowed(range: Range, seen: number[]): Range {
  const [low, high] = spanOf(seen);
  const [middle, half] = [(low + high) / 2, 1.5 * (high - low)];
  return half > 0 && 2 * half < range[1] - range[0] ? [middle - half, middle + half] : range;
}
