/*
 * Lays out a pie as ring slices that follow each other clockwise from twelve o'clock, each as wide
 * as its share of the total.
 */
import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import type { ChartModel } from './chart-model';
import { arcPath } from './shapes';

const HOLE = 0.62;
const MARGIN = 6;
const LEAST_RADIUS = 10;
/** On each side of a slice, at the middle of the ring. */
const GAP = 0.75;

/** A pie's values: what is missing or negative counts as nothing. */
export const pieValues = ({ series }: ChartSpec) =>
  (series[0]?.values ?? []).map((value) => Math.max(value ?? 0, 0));

export function slicesOf(spec: ChartSpec, width: number, height: number): Pick<ChartModel, 'slices' | 'pie'> {
  const values = pieValues(spec);
  const total = values.reduce((a, b) => a + b, 0);
  const r1 = Math.max(LEAST_RADIUS, Math.min(width, height) / 2 - MARGIN);
  const r0 = HOLE * r1;
  const [cx, cy] = [width / 2, height / 2];
  // A lone slice gets no gap, so its ring closes.
  const hasGaps = values.filter((value) => value > 0).length > 1;
  let angle = 0;
  const slices = values.flatMap((value, index) => {
    // When the total is 0 every value ends here, so the division below never meets it. The index
    // still refers to the full list.
    if (value === 0) return [];
    const share = value / total;
    const sweep = share * 2 * Math.PI;
    // GAP is a length, divided by the middle radius to give an angle. Capped at a quarter of the
    // sweep on each side, it leaves thin slices at least half their width.
    const gap = hasGaps ? Math.min(sweep / 4, GAP / ((r0 + r1) / 2)) : 0;
    const [a0, a1] = [angle, angle + sweep];
    angle = a1;
    return [{ index, a0, a1, d: arcPath(cx, cy, r0, r1, a0 + gap, a1 - gap), share }];
  });
  return { slices, pie: { cx, cy, r0, r1, total } };
}
