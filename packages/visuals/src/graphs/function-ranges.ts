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

export const spanOf = (values: readonly number[]): Range => [Math.min(...values), Math.max(...values)];

const withFarther = (looks: readonly number[], from: number) => [
  ...looksBetween(-10 * from, -from),
  ...looks,
  ...looksBetween(from, 10 * from),
];

/** How far a function without a domain is shown: as usual, unless there is more to see farther out, and what that is. */
export function widthOf({ at }: ItemCurve): { range: Range; telling: number[] } {
  const heightAt = (x: number) => at(x).y;
  let looks = looksBetween(...USUAL);
  let marks = landmarks(heightAt, looks);
  const near = marks.length;
  for (const from of FARTHER) {
    if (marks.length > MOST) break;
    // In one row: many curves have a landmark at 10 or 100, where these ranges meet.
    looks = withFarther(looks, from);
    marks = landmarks(heightAt, looks);
  }
  const places = marks.map(({ x }) => x).sort((a, b) => Math.abs(a) - Math.abs(b));
  const telling = places.length > MOST ? places.slice(0, Math.max(near, ENOUGH)) : places;
  if (telling.length > near) {
    const [low, high] = spanOf([0, ...telling]);
    const room = (high - low) / 4;
    return { range: [low - room, high + room], telling };
  }
  const begin = [10, ...FARTHER.map((from) => 10 * from)].find((x) =>
    [-x, x].some((end) => Number.isFinite(heightAt(end))),
  );
  return { range: begin ? [-begin, begin] : USUAL, telling };
}

/** What grows like "e^x" lies flat but for its end: comes nearer to zero until that can be seen, and all of `places`. */
export function withinGrowth(range: Range, curves: readonly ItemCurve[], places: readonly number[]): Range {
  const ends = range.map((end) => {
    const least = Math.max(0, ...places.map((place) => place * Math.sign(end)));
    return Math.min(...curves.map(({ at }) => growthEnd((x) => at(x).y, end, least)));
  });
  const [low, high] = ends as [number, number];
  if (low === -range[0] && high === range[1]) return range;
  // Beside the growth little happens.
  const most = 2 * Math.min(low, high);
  const [before, after] = [-1, 1].map((side) => Math.max(most, ...places.map((place) => place * side)));
  return [-Math.min(low, before!), Math.min(high, after!)];
}

function growthEnd(heightAt: (x: number) => number, from: number, least: number): number {
  const rise = (x: number) => Math.abs(heightAt(x) - heightAt(0));
  const inner = (x: number) => rise(x / 2) / rise(x);
  let end = from;
  // "x^2 - 4x" only has a zero on its way.
  if (inner(2 * from) >= inner(from)) return Math.abs(from);
  // A power looks the same from near and far.
  while (Math.abs(end) / 2 > least && inner(end) < 0.1 && inner(end / 2) > 1.5 * inner(end)) end /= 2;
  return Math.abs(end);
}

/** A smaller part of a picture than this looks like nothing. */
const SEEN = 0.05;

/** Where curves meet, if all of them can still be told apart in a picture that holds these places. */
export function meetings(curves: readonly ItemCurve[], shown: Range): Point[] {
  const looks = FARTHER.reduce(withFarther, looksBetween(...USUAL));
  const pairs = curves.flatMap((one, index) => curves.slice(index + 1).map((other) => [one, other] as const));
  return pairs.flatMap(([one, other]) => {
    const between = (x: number) => one.at(x).y - other.at(x).y;
    const met = landmarks(between, looks).flatMap(({ x, y }) => (y === 0 ? [x] : []));
    if (met.length === 0 || met.length > MOST) return [];
    const places = looksBetween(...spanOf([...shown, ...met]));
    const heights = [one, other].map(({ at }) =>
      places.map((x) => at(x).y).filter((y) => Number.isFinite(y)),
    );
    const spans = [...heights, places.map(between).filter(Number.isFinite)].map((values) => {
      const [low, high] = spanOf(values);
      return high - low;
    });
    const [low, high] = spanOf(heights.flat());
    if (!spans.every((span) => span === 0 || span > SEEN * (high - low))) return [];
    return met.map((place) => one.at(place));
  });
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
