// Turns loosely written chart data into a chart that can be drawn, and tells what had to be changed for it.

import { chartTypeOf, looksLikeChart, unwrapChart } from '@ruvo/protocol/charts/chart-data';
import { CHART_LIMITS, type ChartSeries, ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { isText, type JsonRecord, listOf, printed, recordOf } from '@ruvo/protocol/values/json-record';
import { relaxedJson, where } from '../fences/relaxed-json';
import { type ChartWarning, chartWarningText } from './chart-warnings';
import { gatherSeries, type RawSeries } from './gather-series';
import { parseNumber, type TextFlag } from './number-text';

export interface ChartOptions {
  /** Puts a warning into the reader's language. */
  say?: (warning: ChartWarning) => string;
  /** The slice into which the smallest ones are merged. */
  otherLabel?: string;
}

type NormalChart = { ok: true; spec: ChartSpec; warnings: string[] } | { ok: false; error: string };

const NO_SERIES = 'This chart needs labels and series (or rows of label and value).';
const MOST_GAPS_NAMED = 5;

/** Null when the data is no chart at all. */
export function normalizeChart(
  data: unknown,
  { say = chartWarningText, otherLabel = 'Other' }: ChartOptions = {},
): NormalChart | null {
  if (!looksLikeChart(data)) return null;
  const chart = recordOf(unwrapChart(data));
  const warnings: ChartWarning[] = [];

  const named = chartTypeOf(chart);
  // An unknown type is no failure: gatherSeries falls back to bars, and the warning says so.
  if (named.raw !== null && !named.type) warnings.push({ code: 'unknownType', type: named.raw });
  const gathered = gatherSeries(chart, named);
  // The type must come from the gathered data, not from `named`, because bare x and y lists turn
  // it into "scatter".
  const { type } = gathered;
  if (gathered.series.length === 0) return { ok: false, error: `series: ${NO_SERIES}` };

  let raw = gathered.series;
  if (raw.length > CHART_LIMITS.series) {
    warnings.push({ code: 'seriesCut', n: CHART_LIMITS.series });
    raw = raw.slice(0, CHART_LIMITS.series);
  }
  if (type === 'pie' && raw.length > 1) warnings.push({ code: 'pieOneSeries' });
  if (type === 'pie' || type === 'histogram') raw = raw.slice(0, 1);

  // All series write into this flag and this list while they are cleaned, so both may be read only
  // after the map below. The flag yields one warning, however many texts were converted.
  const flag: TextFlag = { text: false };
  const gaps: string[] = [];
  const cleaned = raw.map((series, index) => ({
    ...lookOf(series),
    ...(type === 'scatter'
      ? pairsOf(series, index, flag, warnings)
      : { values: valuesOf(series, gathered.labels, flag, gaps) }),
  }));
  if (flag.text) warnings.push({ code: 'valuesText' });
  if (gaps.length > 0) warnings.push({ code: 'gaps', labels: namesOf(gaps) });

  // Scatter charts carry pairs and no labels, histograms bare numbers and perhaps a number of
  // bins, and all others a value for each label.
  const shape =
    type === 'scatter'
      ? { series: cleaned }
      : type === 'histogram'
        ? distribution(cleaned, chart, warnings)
        : inCategories(cleaned, gathered.labels, type === 'pie' ? otherLabel : null, warnings);
  // The schema has the last word, for instance that a chart needs at least one number. The
  // collected warnings are put into words only when it accepts the chart.
  const result = ChartSpec.safeParse({ version: 1, type, ...textsOf(chart), ...shape });
  if (result.success) return { ok: true, spec: result.data, warnings: warnings.map(say) };
  // Only the first issue is reported, led by its path, or by "chart" when the path is empty.
  const { path, message } = result.error.issues[0]!;
  return { ok: false, error: `${where(path, 'chart')}: ${message}` };
}

/** Reads the body of a "chart" block. */
export function parseChartSpec(text: string, options?: ChartOptions) {
  const read = relaxedJson(text, 'chart');
  if (!read.ok) return read;
  // In a block meant as a chart, data that isn't one is an error, so the null of normalizeChart
  // becomes a message here.
  const chart = normalizeChart(read.data, options) ?? { ok: false as const, error: NO_SERIES };
  return chart.ok ? { ...chart, kind: 'chart' as const } : chart;
}

const namesOf = (labels: string[]) =>
  labels.slice(0, MOST_GAPS_NAMED).join(', ') + (labels.length > MOST_GAPS_NAMED ? '…' : '');

function lookOf({ name, color }: RawSeries): Pick<ChartSeries, 'name' | 'color'> {
  // An empty name adds no member at all. A colour longer than 32 characters is dropped, not cut,
  // as half a colour would mean nothing.
  const text = printed(name);
  return {
    ...(text && { name: clipText(text, 80) }),
    ...(typeof color === 'string' && color.length <= 32 && { color }),
  };
}

function pairsOf({ x, y }: RawSeries, index: number, flag: TextFlag, warnings: ChartWarning[]) {
  const [xs, ys] = [listOf(x), listOf(y)];
  // Points exist only as far as both lists reach: x [1, 2, 3] with y [3, 4] gives the points (1,
  // 3) and (2, 4).
  const length = Math.min(xs.length, ys.length);
  const pairs = xs
    .slice(0, length)
    .map((value, i) => [parseNumber(value, flag), parseNumber(ys[i], flag)])
    .filter((pair): pair is [number, number] => pair.every((value) => typeof value === 'number'));
  // A point is dropped whole when either side is no number, which keeps x and y of equal length.
  if (pairs.length < length) {
    warnings.push({ code: 'pointsDropped', where: where(['series', index]), n: length - pairs.length });
  }
  if (pairs.length > CHART_LIMITS.points) warnings.push({ code: 'pointsCut', n: CHART_LIMITS.points });
  // The cut comes after the dropping, so unreadable points don't use up the limit.
  const kept = pairs.slice(0, CHART_LIMITS.points);
  return { x: kept.map(([value]) => value), y: kept.map(([, value]) => value) };
}

/** What is no number becomes a gap, and its label is noted. */
const valuesOf = ({ values }: RawSeries, labels: string[], flag: TextFlag, gaps: string[]) =>
  listOf(values).map((value, i) => {
    const number = parseNumber(value, flag);
    // Only undefined is noted; null was a meant gap and passes silently. [1, null, "x", 4] without
    // labels notes "3", the position counted from 1.
    if (number === undefined) gaps.push(labels[i] ?? String(i + 1));
    return number ?? null;
  });

type Series = ChartSeries & { values?: (number | null)[] };

/**
 * Expects exactly one series with values, which normalizeChart ensures by refusing an empty list
 * and cutting histograms to the first. Gaps are removed before the limit applies, as they fall
 * into no bin.
 */
function distribution([series]: Series[], chart: JsonRecord, warnings: ChartWarning[]) {
  const numbers = series!.values!.filter((value) => value !== null);
  if (numbers.length > CHART_LIMITS.values) warnings.push({ code: 'labelsCut', n: CHART_LIMITS.values });
  const wanted = chart['bins'] ?? chart['bin_count'] ?? chart['binCount'];
  // "12" becomes 12, while other text becomes NaN and is left out below, as is anything under 2.
  // What remains is rounded and capped, so 2.5 gives 3.
  const bins = typeof wanted === 'string' && wanted.trim() !== '' ? Number(wanted) : wanted;
  return {
    series: [{ ...series, values: numbers.slice(0, CHART_LIMITS.values) }],
    ...(typeof bins === 'number' &&
      Number.isFinite(bins) &&
      bins >= 2 && { bins: Math.min(Math.round(bins), CHART_LIMITS.bins) }),
  };
}

/** Gives every value a label and every label a value. With a name for the rest, long lists of slices end in it. */
function inCategories(series: Series[], named: string[], rest: string | null, warnings: ChartWarning[]) {
  // The longest list sets the length. Three labels with five values give five labels, the last two
  // being "4" and "5"; missing values become null.
  const found = Math.max(named.length, ...series.map(({ values }) => values!.length));
  const count = Math.min(found, CHART_LIMITS.labels);
  if (found > count) warnings.push({ code: 'labelsCut', n: count });
  const labels = Array.from({ length: count }, (_, i) => clipText(named[i] ?? String(i + 1), 60));
  const filled = series.map((entry) => ({
    ...entry,
    values: labels.map((_, i) => entry.values![i] ?? null),
  }));
  if (rest === null || count <= CHART_LIMITS.pieSlices) return { labels, series: filled };

  // One place is kept for the merged slice, so the result has exactly as many slices as the limit
  // allows.
  const whole = CHART_LIMITS.pieSlices - 1;
  warnings.push({ code: 'slicesMerged', n: whole });
  const { values } = filled[0]!;
  // Everything from position `whole` on is summed, with gaps counting as 0.
  const merged = values.slice(whole).reduce<number>((sum, value) => sum + (value ?? 0), 0);
  return {
    labels: [...labels.slice(0, whole), clipText(rest, 60)],
    series: [{ ...filled[0], values: [...values.slice(0, whole), merged] }],
  };
}

/** The texts around a chart, their limits, and the members in which they may stand. */
const TEXTS: [keyof ChartSpec, number, string[]][] = [
  ['title', 120, ['title']],
  ['x_label', 80, ['x_label', 'xLabel', 'x_axis', 'xAxisLabel']],
  ['y_label', 80, ['y_label', 'yLabel', 'y_axis', 'yAxisLabel']],
  ['unit', 16, ['unit', 'units']],
  ['caption', 200, ['caption', 'source', 'note']],
];

function textsOf(chart: JsonRecord) {
  const texts = TEXTS.flatMap(([field, limit, members]) => {
    // The members are tried in the order of the table, and blank or non-text ones are passed over,
    // so a blank `title` leaves the chart without one.
    const text = members.map((member) => chart[member]).find((value) => isText(value) && value.trim() !== '');
    return text === undefined ? [] : [[field, clipText(printed(text).trim(), limit)]];
  });
  const { stacked } = chart;
  // Only a real boolean is taken for `stacked`; the text "true" is ignored.
  return { ...Object.fromEntries(texts), ...(typeof stacked === 'boolean' && { stacked }) };
}
