/*
 * Chooses the range of a chart's value axis and the ticks on it. The numbers that are really drawn
 * are gathered first, with stacks as sums, then widened to a range, and finally pushed outward to
 * whole steps.
 */
import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { multiplesOf, niceTicks } from '../axes/nice-ticks';

interface Scale {
  lo: number;
  hi: number;
  ticks: number[];
}

/** Room beside the data of charts that don't begin at zero. */
const MARGIN = 0.06;

const STACKABLE = new Set(['bar', 'barh', 'area']);

/** Whether the series stand on each other. */
export const isStacked = ({ stacked, series, type }: ChartSpec) =>
  stacked === true && series.length > 1 && STACKABLE.has(type);

const sum = (values: number[]) => values.reduce((a, b) => a + b, 0);

function sampleOf(spec: ChartSpec): number[] {
  const { type, series, labels = [] } = spec;
  if (type === 'scatter') return series.flatMap(({ y = [] }) => y);
  if (!isStacked(spec)) return series.flatMap(({ values = [] }) => values.filter((value) => value !== null));
  return labels.flatMap((_, i) => {
    const here = series.map(({ values }) => values?.[i] ?? 0);
    // Positive and negative values stack apart: 3, -2 and 4 reach up to 7 and down to -2.
    return [sum(here.filter((value) => value >= 0)), sum(here.filter((value) => value < 0))];
  });
}

function rangeOf(spec: ChartSpec): [number, number] {
  const sample = sampleOf(spec);
  if (sample.length === 0) return [0, 1];
  const least = sample.reduce((a, b) => Math.min(a, b));
  const most = sample.reduce((a, b) => Math.max(a, b));
  const isFree = spec.type === 'line' || spec.type === 'scatter';
  const room = isFree ? MARGIN * (most - least) : 0;
  // Lines and points start at zero when the least value is at most a quarter of the greatest: 2 to
  // 10 starts at 0, but 5 to 10 becomes 4.7 to 10.3.
  const isNearZero = least >= 0 && least <= most / 4;
  const lo = isFree ? (isNearZero ? 0 : least - room) : Math.min(0, least);
  const hi = isFree ? most + room : Math.max(0, most);
  if (hi > lo) return [lo, hi];
  if (least === 0) return [0, 1];
  // Equal values need some height: a line of only 50s gets 45 to 55.
  const around = Math.max(1, Math.abs(least) / 10);
  return [least - around, least + around];
}

/** The value axis of a chart: its ends stand on ticks. */
export function valueScale(spec: ChartSpec, count: number): Scale {
  const [low, high] = rangeOf(spec);
  const { step } = niceTicks(low, high, count);
  if (!step) return { lo: low, hi: high, ticks: [low, high] };
  // With a step of 2, 4.7 to 10.3 widens to 4 and 12. The 1e-9 stops rounding errors from adding a
  // step.
  const lo = Math.floor(low / step + 1e-9) * step;
  const hi = Math.ceil(high / step - 1e-9) * step;
  return { lo, hi, ticks: multiplesOf(step, lo, hi) };
}
