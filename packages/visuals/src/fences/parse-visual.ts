// Reads the body of a "graph" or "chart" block: what it draws, or one sentence that says what is wrong.

import { chartTypeOf, looksLikeChart, unwrapChart } from '@ruvo/protocol/charts/chart-data';
import { CHART_LANG, type ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { GraphSpec } from '@ruvo/protocol/learning/graph-spec';
import { isPlainRecord } from '@ruvo/protocol/values/json-record';
import { type ChartOptions, normalizeChart, parseChartSpec } from '../charts/normalize-chart';
import { tryCompile } from '../expressions/read-formula';
import { formulasOf } from '../graphs/graph-formulas';
import { findVisualBlocks } from './fences';
import { type DataKind, relaxedJson, where } from './relaxed-json';

type Failure = { ok: false; error: string };
type ReadGraph = { ok: true; spec: GraphSpec; warnings: string[] } | Failure;

export type VisualResult =
  | { ok: true; kind: 'chart'; spec: ChartSpec; warnings: string[] }
  | { ok: true; kind: 'graph'; spec: GraphSpec; warnings: string[] }
  | (Failure & { kind?: DataKind });

/**
 * A block in the chart language is only ever read as a chart. In any other block the data decides:
 * it is tried as a chart first if it looks like one, then as a graph, so a "graph" block that
 * holds chart data still draws a chart. The JSON is read once for both attempts.
 */
export function parseVisual(lang: string, body: string, options?: ChartOptions): VisualResult {
  if (lang === CHART_LANG) {
    const chart = parseChartSpec(body, options);
    return chart.ok ? chart : { ...chart, kind: 'chart' };
  }
  const read = relaxedJson(body);
  // Text that is no JSON tells nothing about what it was meant to be, so this failure goes back
  // without a `kind`.
  if (!read.ok) return read;
  const chart = looksLikeChart(read.data) ? normalizeChart(read.data, options) : null;
  if (chart?.ok) return { ...chart, kind: 'chart' };
  const graph = graphFromData(read.data);
  if (graph.ok) return { ...graph, kind: 'graph' };
  // Both readings failed here, or only the graph if the data never looked like a chart. The
  // chart's error is told only when the data has clear signs of a chart; otherwise the graph's
  // error helps more.
  return chart && isMeantAsChart(read.data) ? { ...chart, kind: 'chart' } : { ...graph, kind: 'graph' };
}

const SERIES_MEMBERS = ['series', 'datasets', 'labels', 'values'];

function isMeantAsChart(value: unknown): boolean {
  const data = unwrapChart(value);
  if (!isPlainRecord(data)) return false;
  return chartTypeOf(data).type !== null || SERIES_MEMBERS.some((member) => Object.hasOwn(data, member));
}

/** Reads the body of a "graph" block that can only be a graph. */
export function parseGraphSpec(text: string): ReadGraph {
  const read = relaxedJson(text);
  return read.ok ? graphFromData(read.data) : read;
}

/**
 * Stops at the first fault, so the error is always a single sentence. Warnings don't stop it: a
 * slider from 0 to 10 with value 12 still draws, while one from 5 to 5 is refused.
 */
function graphFromData(data: unknown): ReadGraph {
  const result = GraphSpec.safeParse(data);
  if (!result.success) return { ok: false, error: issueText(result.error.issues[0]!) };
  const spec = result.data;
  const sliders = spec.sliders ?? [];
  const warnings: string[] = [];
  for (const { name, min, max, value } of sliders) {
    if (min >= max) return { ok: false, error: `slider ${name}: min must be less than max.` };
    if (value < min || value > max) warnings.push(`slider ${name}: value is outside min..max.`);
  }
  for (const axis of ['x', 'y'] as const) {
    const range = spec[axis];
    // Written as "not less than" so that a range with NaN is refused too, as are equal ends such
    // as [3, 3].
    if (range && !(range[0] < range[1])) {
      return { ok: false, error: `${axis}: the range must go from low to high.` };
    }
  }
  const names = sliders.map(({ name }) => name);
  for (const [index, item] of spec.items.entries()) {
    // Compiling now, with the sliders' names known, lets a bad formula be reported with its place,
    // such as "items[2].expr".
    for (const { member, text, variables } of formulasOf(item, names)) {
      const compiled = tryCompile(text, variables);
      if (!compiled.ok) return { ok: false, error: `items[${index}].${member}: ${compiled.error}` };
    }
  }
  return { ok: true, spec, warnings };
}

/**
 * A wrong `kind` gets its own sentence about the item: the path items, 2, kind loses its last step
 * and reads "items[2]: unknown kind …".
 */
function issueText({ code, path, message }: { code?: string; path: PropertyKey[]; message: string }): string {
  return code === 'invalid_union' && path.at(-1) === 'kind'
    ? `${where(path.slice(0, -1))}: unknown kind (use fn, param, polar, point, segment, vector, ineq or vline).`
    : `${where(path)}: ${message}`;
}

/** A piece of a text: words, or a block that is drawn. */
export type VisualSegment =
  | { type: 'text'; text: string }
  | { type: 'graph'; lang: string; body: string; complete: boolean; parsed: VisualResult | null };

/**
 * Segments come in the order of the text. A block that isn't complete yet has `parsed: null`, so
 * half-written data is not reported as an error.
 */
export function splitGraphBlocks(text: string): VisualSegment[] {
  const segments: VisualSegment[] = [];
  let from = 0;
  const words = (to: number) => {
    // Blocks that touch, or stand at either end of the text, leave no empty segment.
    if (to > from) segments.push({ type: 'text', text: text.slice(from, to) });
  };
  for (const { lang, body, start, end, complete } of findVisualBlocks(text)) {
    words(start);
    segments.push({ type: 'graph', lang, body, complete, parsed: complete ? parseVisual(lang, body) : null });
    from = end;
  }
  words(text.length);
  return segments;
}
