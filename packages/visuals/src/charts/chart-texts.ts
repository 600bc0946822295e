// A chart in words: names of series, what a touch tells, legend and data table.

import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import type { ChartHit } from './chart-hit';
import { histogramBins, histogramLabels } from './histogram-bins';
import type { NumberFormat } from './number-formats';
import { pieValues } from './pie';

/**
 * Words the caller may translate. Each has a fallback: the bare number for a series, "Count" for a
 * histogram, and the format with the unit for plain numbers.
 */
export interface ChartWords {
  /** Names a series without a name by its number, counted from 1. */
  seriesName?: (number: number) => string;
  /** What a histogram counts. */
  countName?: string;
  /** Writes numbers that have no unit. */
  plain?: NumberFormat;
}

interface TooltipRow {
  series: number;
  /** The place in the palette. */
  color: number;
  name: string;
  /**
   * Kept beside the text because the total is summed from the numbers.
   */
  value: number;
  text: string;
}

export interface Tooltip {
  title: string;
  rows: TooltipRow[];
  /**
   * Already formatted, and set only if several series are stacked and at least one has a value
   * here.
   */
  total?: string;
}

interface LegendEntry {
  /**
   * The series, or in a pie the slice.
   */
  index: number;
  label: string;
  color: number;
  /** Of a pie's slice: from 0 to 1. */
  share?: number;
}

/**
 * Each row has as many cells as there are columns.
 */
export interface DataTable {
  columns: string[];
  rows: string[][];
}

const GAP = '–';

/**
 * Without `seriesName` the series at index 1 is simply called "2".
 */
const numberName = (index: number, { seriesName = String }: ChartWords) => seriesName(index + 1);

const nameOf = ({ series }: ChartSpec, index: number, words: ChartWords) =>
  series[index]?.name ?? numberName(index, words);

/** A lone series needs no number. */
export const headingOf = (spec: ChartSpec, index: number, words: ChartWords) =>
  shownSeries(spec).length > 1
    ? nameOf(spec, index, words)
    : (spec.series[index]?.name ?? spec.y_label ?? '');

/**
 * A pie draws its first series alone. The cut keeps the start of the list, so an index still fits
 * spec.series.
 */
export const shownSeries = ({ type, series }: ChartSpec) => (type === 'pie' ? series.slice(0, 1) : series);

/**
 * Takes the same arguments as buildChart does, so a touched bar's index finds the same bin here.
 */
const binsOf = ({ series, bins }: ChartSpec) => histogramBins(series[0]?.values ?? [], bins);

/**
 * Reads the values from the spec, not the model, by the indices of the hit. Categories list one
 * row for each series with a value; scatter charts, histograms and pies build their rows
 * separately.
 */
export function tooltipRows(
  spec: ChartSpec,
  hit: ChartHit,
  format: NumberFormat,
  words: ChartWords = {},
): Tooltip {
  const { type, series, labels = [], x_label = 'x', y_label = 'y', stacked } = spec;
  const { index } = hit;
  if (type === 'scatter') {
    const which = hit.series ?? 0;
    const { x = [], y = [] } = series[which] ?? {};
    const row = (name: string, value: number, write: NumberFormat) => ({
      series: which,
      color: which,
      name,
      value,
      text: write(value),
    });
    // The unit belongs to y, so x is written with `plain` if there is one. A lone series takes the
    // chart's title before its own name.
    return {
      title: series.length > 1 ? nameOf(spec, which, words) : (spec.title ?? nameOf(spec, which, words)),
      rows: [row(x_label, x[index] ?? 0, words.plain ?? format), row(y_label, y[index] ?? 0, format)],
    };
  }
  if (type === 'histogram') {
    const bins = binsOf(spec);
    const count = bins.counts[index] ?? 0;
    const name = words.countName ?? 'Count';
    // `format` writes the bin's edges; the count is a bare number without the unit.
    return {
      title: histogramLabels(bins, format)[index] ?? '',
      rows: [{ series: 0, color: 0, name, value: count, text: String(count) }],
    };
  }
  const title = labels[index] ?? String(index + 1);
  if (type === 'pie') {
    const value = series[0]?.values?.[index] ?? 0;
    // The colour follows the slice, not the series, as in the legend.
    return {
      title,
      rows: [{ series: 0, color: index, name: headingOf(spec, 0, words), value, text: format(value) }],
    };
  }
  // Gaps drop out, but `which` still counts all series, so the remaining rows keep their colours.
  const rows = series.flatMap(({ values = [] }, which) => {
    const value = values[index] ?? null;
    if (value === null) return [];
    return [{ series: which, color: which, name: headingOf(spec, which, words), value, text: format(value) }];
  });
  if (!(stacked && series.length > 1 && rows.length > 0)) return { title, rows };
  // Sums only the rows shown: 12 and 8 give 20, and a gap adds nothing.
  return { title, rows, total: format(rows.reduce((sum, { value }) => sum + value, 0)) };
}

/** A tooltip as one sentence. */
export const tooltipText = ({ title, rows, total }: Tooltip, totalWord = 'Total') =>
  [
    title,
    ...rows.map(({ name, text }) => (name ? `${name}: ${text}` : text)),
    ...(total === undefined ? [] : [`${totalWord}: ${total}`]),
  ].join(', ');

/** Empty where there is nothing to explain. */
export function chartLegend(spec: ChartSpec, words: ChartWords = {}): LegendEntry[] {
  const { type, labels = [], series } = spec;
  if (type === 'pie') {
    const values = pieValues(spec);
    // If all values are 0, dividing by 1 gives shares of 0 instead of NaN. Values 1 and 3 give
    // 0.25 and 0.75.
    const total = values.reduce((a, b) => a + b, 0) || 1;
    return labels.map((label, index) => ({
      index,
      label,
      color: index,
      share: (values[index] ?? 0) / total,
    }));
  }
  // A lone series has nothing to be told apart from.
  if (series.length < 2) return [];
  return series.map((_, index) => ({ index, label: nameOf(spec, index, words), color: index }));
}

/**
 * Scatter charts get a row per point, histograms one per bin and the others one per label. With
 * several scatter series a name column comes first, in headings and rows alike.
 */
export function chartTable(spec: ChartSpec, format: NumberFormat, words: ChartWords = {}): DataTable {
  const { type, labels = [], series } = spec;
  if (type === 'scatter') {
    const plain = words.plain ?? format;
    const named = series.length > 1;
    return {
      columns: [...(named ? [''] : []), spec.x_label ?? 'x', spec.y_label ?? 'y'],
      rows: series.flatMap(({ x = [], y = [] }, which) =>
        x.map((value, i) => [
          ...(named ? [nameOf(spec, which, words)] : []),
          plain(value),
          format(y[i] ?? 0),
        ]),
      ),
    };
  }
  if (type === 'histogram') {
    const bins = binsOf(spec);
    return {
      columns: [spec.x_label ?? '', words.countName ?? 'Count'],
      rows: histogramLabels(bins, format).map((label, i) => [label, String(bins.counts[i])]),
    };
  }
  const shown = shownSeries(spec);
  return {
    columns: ['', ...shown.map((_, which) => headingOf(spec, which, words))],
    rows: labels.map((label, i) => [
      label,
      ...shown.map(({ values }) => {
        // A series shorter than the labels reads as undefined here and counts as a gap too.
        const value = values?.[i] ?? null;
        return value === null ? GAP : format(value);
      }),
    ]),
  };
}

/** How many values a chart draws. */
export const chartValueCount = ({ type, series }: ChartSpec) =>
  series.reduce(
    (count, { x = [], values = [] }) =>
      count + (type === 'scatter' ? x.length : values.filter((value) => Number.isFinite(value)).length),
    0,
  );
