/*
 * Turns each series into a line path and, for area charts, a closed shape down to its base. Series
 * are walked in order, and when stacked each one stands on the running totals that earlier ones
 * left in every band. A gap splits a line into separate runs.
 */
import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import type { Band, ChartModel, Dot } from './chart-model';
import { linePath, round } from './shapes';
import { isStacked } from './value-scale';

/** With more categories a dot on each would hide the line. */
const MOST_DOTTED = 24;

/** The lines of a line or area chart, and what an area fills. `floor` is where the areas stand. */
export function linesOf(
  spec: ChartSpec,
  bands: Band[],
  place: (value: number) => number,
  floor: number,
): Pick<ChartModel, 'lines' | 'areas' | 'points' | 'dots'> {
  const stacked = isStacked(spec);
  const totals = bands.map(() => 0);
  const points: Dot[] = [];
  const lines: ChartModel['lines'] = [];
  const areas: ChartModel['areas'] = [];
  for (const [series, { values = [] }] of spec.series.entries()) {
    const runs: (Dot & { base: number })[][] = [[]];
    for (const { index, center } of bands) {
      const value = values[index] ?? null;
      const below = totals[index]!;
      // A gap leaves the total as it is, so the next series stands on what lies below.
      if (value === null) {
        runs.push([]);
        continue;
      }
      const height = stacked ? below + value : value;
      const base = stacked ? place(below) : floor;
      runs.at(-1)!.push({ series, index, cx: round(center), cy: round(place(height)), base: round(base) });
      totals[index] = below + value;
    }
    // Leading, trailing and neighbouring gaps leave empty runs, which would draw nothing: [1,
    // null, 3] keeps two runs.
    const drawn = runs.filter((run) => run.length > 0);
    points.push(...drawn.flat().map(({ base: _, ...point }) => point));
    lines.push({ series, d: drawn.map(linePath).join('') });
    if (spec.type !== 'area') continue;
    const filled = drawn.map((run) => {
      // The outline returns along the base from right to left: tops (0, 2) and (10, 4) over base 9
      // give "M0 2L10 4L10 9L0 9Z".
      const back = run.toReversed().map(({ cx, base }) => ({ cx, cy: base }));
      return `${linePath([...run, ...back])}Z`;
    });
    areas.push({ series, d: filled.join('') });
  }
  return { lines, areas, points, dots: bands.length <= MOST_DOTTED ? points : [] };
}
