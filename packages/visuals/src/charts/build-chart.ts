// Turns a chart's spec into what can be drawn in an area of this size.

import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { barsOf } from './bars';
import { bandsOf, CHARACTER, categoryLabelsOf, layOut } from './chart-layout';
import type { ChartModel } from './chart-model';
import { histogramBins, histogramLabels } from './histogram-bins';
import { linesOf } from './lines';
import { chartNumberFormat, chartUnitFormat, type NumberFormat, tellingFormat } from './number-formats';
import { slicesOf } from './pie';
import { round } from './shapes';
import { valueScale } from './value-scale';

export interface ChartSize {
  width: number;
  height: number;
}

interface Options extends ChartSize {
  format?: NumberFormat;
  compact?: NumberFormat;
}

/** Writes some values of an axis, so that no two read the same. */
type WriteAxis = (values: readonly number[]) => NumberFormat;

/**
 * Sends each type its own way: a pie goes to slicesOf and has no axes, a histogram is first
 * rewritten as a bar chart of its bin counts, and the others go straight to `plotted`.
 */
export function buildChart(spec: ChartSpec, options: Options): ChartModel {
  const { width, height } = options;
  // Made only if a format is missing, which is also the only case where `usual!` is read.
  const usual = options.format && options.compact ? null : chartNumberFormat('en');
  const format = options.format ?? usual!.full;
  const compact = options.compact ?? usual!.compact;
  // The size decides, not the sign: -2000 is written compact, 999 in full.
  const short: NumberFormat = (value) => (Math.abs(value) >= 1000 ? compact(value) : format(value));
  const plain: WriteAxis = (values) => tellingFormat(values, short, format);
  const withUnit: WriteAxis = (values) => chartUnitFormat(spec.unit, plain(values));

  if (spec.type === 'pie') return { ...empty(spec, { width, height }), ...slicesOf(spec, width, height) };
  if (spec.type !== 'histogram') return plotted(spec, { width, height }, withUnit, plain);
  const bins = histogramBins(spec.series[0]?.values ?? [], spec.bins);
  // The unit belongs to the measured values, so it goes to the bin edges in the labels, while the
  // axis of counts is written plain.
  const bars: ChartSpec = {
    version: 1,
    type: 'bar',
    labels: histogramLabels(bins, withUnit(bins.edges)),
    series: [{ values: bins.counts }],
    x_label: spec.x_label,
    y_label: spec.y_label,
  };
  // `plotted` saw a bar chart, so the type is set back afterwards.
  return { ...plotted(bars, { width, height }, plain, plain, true), type: 'histogram' };
}

/**
 * A model with every field present, so that each kind of chart overrides only the fields it fills.
 */
const empty = ({ type }: ChartSpec, { width, height }: ChartSize): ChartModel => ({
  type,
  width,
  height,
  plot: { x: 0, y: 0, w: width, h: height },
  horizontal: type === 'barh',
  valueTicks: [],
  xTicks: [],
  zero: null,
  categoryLabels: [],
  bars: [],
  lines: [],
  areas: [],
  points: [],
  dots: [],
  bands: [],
  slices: [],
  pie: null,
  labelGutter: { left: 0, bottom: 0 },
});

/** Room in points that a tick of the value axis wants. */
const TICK_ROOM = { across: 90, up: 64 };

/** Labels side by side must not touch: then fewer will do. */
function scaleWithRoom(spec: ChartSpec, count: number, write: WriteAxis, width: number) {
  // Only a "barh" chart can go round again, with one tick fewer each time; at `wanted` 1 it takes
  // what it gets, which ends the loop. At a width of 340 the joined labels may have 30 characters
  // (198 of 204 points).
  for (let wanted = count; ; wanted -= 1) {
    const scale = valueScale(spec, wanted);
    const tickLabels = scale.ticks.map(write(scale.ticks));
    const needed = tickLabels.join('  ').length * CHARACTER;
    if (spec.type !== 'barh' || wanted <= 1 || needed < 0.6 * width) return { ...scale, tickLabels };
  }
}

/** A chart with axes. `write` is for the value axis, `plain` for the x axis of a scatter chart. */
function plotted(
  spec: ChartSpec,
  size: ChartSize,
  write: WriteAxis,
  plain: WriteAxis,
  fitted = false,
): ChartModel {
  const horizontal = spec.type === 'barh';
  // An estimate, as the plot's true size is not known yet: layOut needs the tick labels, and those
  // depend on this count. A height of 220 gives 182 / 64, so 2 ticks.
  const room = horizontal ? (size.width - 80) / TICK_ROOM.across : (size.height - 38) / TICK_ROOM.up;
  const { lo, hi, ticks, tickLabels } = scaleWithRoom(spec, Math.max(2, Math.floor(room)), write, size.width);
  const layout = layOut(spec, size, tickLabels);
  const { plot, across } = layout;

  // A scale without extent would otherwise divide by zero and put NaN in the positions.
  const span = hi - lo || 1;
  // Upright charts subtract, since y grows downwards: on a scale from 0 to 4, in a plot 186 high
  // that starts at 12, the value 1 lies at 198 - 46.5 = 151.5.
  const place = (value: number) =>
    horizontal ? plot.x + ((value - lo) / span) * plot.w : plot.y + plot.h - ((value - lo) / span) * plot.h;
  const model: ChartModel = {
    ...empty(spec, size),
    plot,
    valueTicks: ticks.map((value, i) => ({ value, label: tickLabels[i]!, pos: round(place(value)) })),
    zero: lo <= 0 && hi >= 0 ? round(place(0)) : null,
    labelGutter: layout.gutter,
  };

  // layOut sets `across` for scatter charts alone; they have no bands or category labels.
  if (across) {
    const placeX = (x: number) => plot.x + ((x - across.lo) / (across.hi - across.lo || 1)) * plot.w;
    // A missing y is placed at 0. `index` stays the place in the series, which chartHit hands on
    // to the tooltip.
    const dots = spec.series.flatMap(({ x = [], y = [] }, series) =>
      x.map((value, index) => ({ series, index, cx: round(placeX(value)), cy: round(place(y[index] ?? 0)) })),
    );
    const writeX = plain(across.ticks);
    const xTicks = across.ticks.map((value) => ({ value, label: writeX(value), pos: round(placeX(value)) }));
    return { ...model, xTicks, dots, points: dots };
  }
  // Bars, lines and labels are worked out from the unrounded bands; only the copies in the model
  // are rounded.
  const bands = bandsOf(spec, plot);
  return {
    ...model,
    bands: bands.map(({ index, x0, x1, center }) => ({
      index,
      x0: round(x0),
      x1: round(x1),
      center: round(center),
    })),
    categoryLabels: categoryLabelsOf(spec, layout, bands),
    ...(spec.type === 'line' || spec.type === 'area'
      ? linesOf(spec, bands, place, model.zero === null ? plot.y + plot.h : place(0))
      : { bars: barsOf(spec, bands, place, fitted) }),
  };
}
