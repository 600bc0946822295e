/*
 * Turns the series of a bar chart into positioned bars with their outlines, one for each value
 * that isn't null. Bars of a category stand side by side, or on top of each other when the chart
 * is stacked, in which case running sums per category say where the next one starts. The series
 * are therefore walked in order, the first lying nearest to zero.
 */
import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import type { Band, Bar } from './chart-model';
import { round, roundedBar } from './shapes';
import { isStacked } from './value-scale';

const GROUP_SHARE = 0.78;
const THICKEST = 64;
const BETWEEN = 2;
/** Between the bars of a histogram, which otherwise touch. */
const HAIR = 1.5;
const END_RADIUS = 4;

/** `fitted` bars fill their bands, as those of a histogram do. */
export function barsOf(
  spec: ChartSpec,
  bands: Band[],
  place: (value: number) => number,
  fitted: boolean,
): Bar[] {
  const { type, series } = spec;
  const stacked = isStacked(spec);
  const slots = stacked ? 1 : series.length;
  const gaps = BETWEEN * (slots - 1);
  const horizontal = type === 'barh';
  const valueAt = (which: number, index: number) => series[which]?.values?.[index] ?? 0;
  /** The series at the end of a category's stack, above zero and below. */
  const ends = bands.map(({ index }) => ({
    above: series.findLastIndex((_, which) => valueAt(which, index) > 0),
    below: series.findLastIndex((_, which) => valueAt(which, index) < 0),
  }));
  // Filled by position but read by a band's index, as is ends, so the indexes have to count up
  // from 0 without gaps.
  const stacks = bands.map(() => ({ above: 0, below: 0 }));

  return series.flatMap(({ values = [] }, which) =>
    bands.flatMap(({ index, x0, x1, center }): Bar[] => {
      const value = values[index] ?? null;
      if (value === null) return [];
      const width = x1 - x0;
      // With three series in a band of 100, the gaps take 4 and the group 78, so each bar is 74 /
      // 3 ≈ 24.7 thick.
      const group = fitted
        ? Math.max(1, width - HAIR)
        : Math.min(GROUP_SHARE * width, THICKEST * slots + gaps);
      const thickness = Math.max(1, (group - gaps) / slots);
      const side = value >= 0 ? 'above' : 'below';
      // Positive and negative values pile up apart: after 3, a 4 reaches from 3 to 7, while a -2
      // reaches from 0 to -2.
      const from = stacked ? stacks[index]![side] : 0;
      stacks[index]![side] += value;
      const across = center - group / 2 + (stacked ? 0 : which * (thickness + BETWEEN));
      const [a, b] = [place(from), place(from + value)];
      // A scale may run downwards, as y does on a screen, so the smaller of the two places is the
      // start.
      const [start, length] = [Math.min(a, b), Math.abs(b - a)];
      // In a stack only the outermost bar on each side of zero is rounded; round corners further
      // in would leave notches.
      const radius = !stacked || ends[index]![side] === which ? END_RADIUS : 0;
      const box: [number, number, number, number] = horizontal
        ? [start, across, length, thickness]
        : [across, start, thickness, length];
      const direction = horizontal ? (value >= 0 ? 'right' : 'left') : value >= 0 ? 'up' : 'down';
      // Only the numbers of the bar are rounded here; the outline is drawn from the exact box.
      const [x, y, w, h] = box.map(round) as typeof box;
      return [{ series: which, index, x, y, w, h, d: roundedBar(...box, radius, direction) }];
    }),
  );
}
