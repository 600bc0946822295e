/*
 * Sorts numbers into the bins of a histogram and labels each bin by its two edges. The edges are
 * settled first, from the least and the greatest number, and only then is each number counted
 * against them. Everything is computed anew from the arguments, and the input is left as it was.
 */
import { CHART_LIMITS } from '@ruvo/protocol/charts/chart-spec';
import { clamp } from '@ruvo/protocol/values/clamp';
import { niceTicks } from '../axes/nice-ticks';
import type { NumberFormat } from './number-formats';

interface BinSet {
  /** Rising, one more than there are bins. A bin holds its lower edge; the last one also its upper edge. */
  edges: number[];
  counts: number[];
  /** All finite values, counted or not. */
  total: number;
}

/**
 * This holds only for a number of bins chosen here; a given count may go down to 1.
 */
const FEWEST = 3;

export function histogramBins(values: readonly (number | null)[], count?: number): BinSet {
  const numbers = values.filter((value): value is number => Number.isFinite(value));
  // One empty bin from 0 to 1 keeps the rule that there are at least two edges.
  if (numbers.length === 0) return { edges: [0, 1], counts: [0], total: 0 };
  const edges = edgesOf(numbers, count);
  const counts = edges.slice(1).map(() => 0);
  for (const value of numbers) {
    const bin = binOf(value, edges);
    if (bin !== null) counts[bin]! += 1;
  }
  return { edges, counts, total: numbers.length };
}

function edgesOf(numbers: number[], count: number | undefined): number[] {
  // Without a start value reduce throws on an empty list, so histogramBins must return before
  // this.
  const least = numbers.reduce((a, b) => Math.min(a, b));
  const most = numbers.reduce((a, b) => Math.max(a, b));
  const [low, high] = least === most ? [least - 0.5, most + 0.5] : [least, most];
  if (count !== undefined && count >= 1) {
    return equalEdges(low, high, clamp(Math.round(count), 1, CHART_LIMITS.bins));
  }
  // The bins grow with the logarithm of the amount: 100 numbers give log2 of 6.64, plus 1, rounded
  // up to 8.
  const wanted = clamp(Math.ceil(Math.log2(numbers.length) + 1), FEWEST, CHART_LIMITS.bins);
  const { step } = niceTicks(low, high, wanted + 1);
  // A lone value stays in the middle.
  if (step > 0 && least < most) {
    // The 1e-9 keeps a rounding error from adding an empty bin. With a step of 10, numbers from 3
    // to 47 start at 0 and take 5 bins, up to 50.
    const first = Math.floor(low / step + 1e-9);
    const bins = Math.ceil(high / step - 1e-9) - first;
    if (bins >= FEWEST && bins <= CHART_LIMITS.bins) {
      return Array.from({ length: bins + 1 }, (_, i) => Number(((first + i) * step).toPrecision(12)));
    }
  }
  return equalEdges(low, high, wanted);
}

/**
 * The last edge is `high` itself, since the sum could round to just below the greatest number.
 */
const equalEdges = (low: number, high: number, bins: number) =>
  Array.from({ length: bins + 1 }, (_, i) => (i === bins ? high : low + ((high - low) * i) / bins));

function binOf(value: number, edges: number[]): number | null {
  const [first, last] = [edges[0]!, edges.at(-1)!];
  const bins = edges.length - 1;
  if (value < first || value > last) return null;
  // This is an estimate, which the loops then correct against the real, rounded edges. The upper
  // end would land one bin too far, hence the minimum.
  let bin = Math.min(Math.floor(((value - first) / (last - first)) * bins), bins - 1);
  while (bin > 0 && value < edges[bin]!) bin--;
  while (bin < bins - 1 && value >= edges[bin + 1]!) bin++;
  return bin;
}

/** "10–20" */
export const histogramLabels = ({ edges }: BinSet, format: NumberFormat) =>
  edges.slice(1).map((edge, i) => `${format(edges[i]!)}–${format(edge)}`);
