// Tells chart data, however loosely it is written, from the data of a graph.

import { isPlainRecord, isRecord, isText, type JsonRecord } from '../values/json-record';
import { CHART_TYPES, type ChartType } from './chart-spec';

export const CHART_TYPE_ALIASES: ReadonlyMap<string, ChartType> = new Map([
  ['column', 'bar'],
  ['vertical_bar', 'bar'],
  ['horizontal_bar', 'barh'],
  ['hbar', 'barh'],
  ['horizontalbar', 'barh'],
  ['doughnut', 'pie'],
  ['donut', 'pie'],
  ['points', 'scatter'],
  ['lines', 'line'],
  ['spline', 'line'],
  ['hist', 'histogram'],
  ['distribution', 'histogram'],
]);

export interface NamedType {
  /** The word in which the data names its type. */
  raw: string | null;
  type: ChartType | null;
}

export function chartTypeOf(data: JsonRecord): NamedType {
  const named = [data['type'], data['kind'], data['chart'], data['chartType']].find(isText);
  if (named === undefined) return { raw: null, type: null };
  const raw = named
    .trim()
    .toLowerCase()
    .replace(/[\s-]+/g, '_');
  return { raw, type: CHART_TYPES.find((type) => type === raw) ?? CHART_TYPE_ALIASES.get(raw) ?? null };
}

const WRAPPERS = ['graph', 'chart', 'spec', 'data'];
const CHART_MEMBERS = ['labels', 'datasets', 'series', 'values', 'x', 'y', 'items', 'rows', 'bars', 'points'];

const has = (data: JsonRecord, member: string) => Object.hasOwn(data, member);

/** The chart inside of what it is commonly wrapped in, or the value itself. */
export function unwrapChart(value: unknown): unknown {
  if (!isPlainRecord(value)) return value;
  const [first, second] = Object.entries(value);
  if (first && !second && WRAPPERS.includes(first[0]) && isPlainRecord(first[1])) return first[1];
  const { data, ...others } = value;
  if (isPlainRecord(data) && CHART_MEMBERS.some((member) => has(data, member))) return { ...others, ...data };
  const isBareList = Array.isArray(data) && data.length > 0 && !data.some(isRecord);
  const isOpen = !['values', 'series', 'datasets'].some((member) => has(value, member));
  if (isBareList && isOpen && (chartTypeOf(value).type || has(value, 'labels'))) {
    return { ...others, values: data };
  }
  return value;
}

const ROW_MEMBERS = ['items', 'data', 'rows', 'bars', 'points'];

/** The list of objects in which some data keeps its values. */
export function chartRows(data: JsonRecord): JsonRecord[] | null {
  const rows = ROW_MEMBERS.map((member) => data[member]).find(
    (value): value is JsonRecord[] => Array.isArray(value) && value.length > 0 && value.every(isPlainRecord),
  );
  return rows ?? null;
}

export function looksLikeChart(value: unknown): boolean {
  const data = unwrapChart(value);
  if (!isPlainRecord(data)) return false;
  const { items, series, datasets, values, x, y } = data;
  const rows = chartRows(data);
  // What has a kind belongs to a graph.
  const hasKind = (entry: unknown) => isPlainRecord(entry) && has(entry, 'kind');
  if (rows?.some(hasKind) || (Array.isArray(items) && items.some(hasKind))) return false;
  if (rows || isRecord(series) || Array.isArray(datasets) || Array.isArray(values)) return true;
  const hasPairs = Array.isArray(x) && x.length > 0 && Array.isArray(y);
  return has(data, 'items') || !hasPairs ? chartTypeOf(data).type !== null : true;
}
