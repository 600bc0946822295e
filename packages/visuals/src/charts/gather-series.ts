// Finds the labels and series of chart data in any of the shapes in which assistants write them.

import { chartRows, type NamedType } from '@ruvo/protocol/charts/chart-data';
import type { ChartType } from '@ruvo/protocol/charts/chart-spec';
import { isPlainRecord, isRecord, type JsonRecord, listOf, printed } from '@ruvo/protocol/values/json-record';
import { readsAsNumber } from './number-text';

/** A series as it was written: nothing of it is checked. */
export interface RawSeries {
  name?: unknown;
  values?: unknown;
  x?: unknown;
  y?: unknown;
  color?: unknown;
}

interface Gathered {
  type: ChartType;
  labels: string[];
  series: RawSeries[];
}

/**
 * The shapes are tried in a fixed order and the first that fits wins: a list of series, a record
 * of series, datasets, values, rows, and last bare x and y. Members are handed on unchecked,
 * because normalizeChart reads the numbers later.
 */
export function gatherSeries(data: JsonRecord, { raw, type }: NamedType): Gathered {
  const { name, series, datasets, values, x, y } = data;
  const found = { type: type ?? 'bar', labels: listOf(data['labels']).map(printed) };
  if (Array.isArray(series)) {
    const records = series.filter(isPlainRecord);
    // A list without a single record is itself the values of one series, so [1, 2] becomes one
    // series. In a mixed list only the records count.
    if (records.length === 0) return { ...found, series: [{ name, values: series }] };
    return {
      ...found,
      series: records.map((entry) => ({
        name: entry['name'] ?? entry['label'],
        values: entry['values'] ?? entry['data'],
        x: entry['x'],
        y: entry['y'],
        color: entry['color'],
      })),
    };
  }
  // Object.entries puts whole-number keys first and rising, so { 2024: [1], 2023: [2] } gives 2023
  // before 2024.
  if (isRecord(series)) {
    return {
      ...found,
      series: Object.entries(series).map(([key, list]) => ({ name: key, values: listOf(list) })),
    };
  }
  if (Array.isArray(datasets)) {
    return {
      ...found,
      series: datasets.filter(isPlainRecord).map((entry) => ({
        name: entry['label'] ?? entry['name'],
        values: entry['data'] ?? entry['values'],
        color: entry['borderColor'],
      })),
    };
  }
  if (Array.isArray(values)) return { ...found, series: [{ name, values }] };
  const rows = chartRows(data);
  if (rows) return { ...found, ...fromRows(rows, found.type, name) };
  // Bare pairs become a scatter chart only when no type was written. With one, even "scatter",
  // they end in the empty list below, which normalizeChart answers with an error.
  if (raw === null && Array.isArray(x) && Array.isArray(y)) {
    return { ...found, type: 'scatter', series: [{ name, x, y }] };
  }
  return { ...found, series: [] };
}

const LABEL_KEYS = ['label', 'name', 'category', 'x'];
const VALUE_KEYS = ['value', 'y', 'count', 'amount', 'total'];

/**
 * The order of `keys` decides, not that of the row. A member that is present but null still
 * counts.
 */
const firstOf = (keys: string[], row: JsonRecord) => keys.find((key) => Object.hasOwn(row, key));

/** The member that names a row. */
const labelKey = (row: JsonRecord) =>
  firstOf(LABEL_KEYS, row) ??
  Object.keys(row).find((key) => {
    const value = row[key];
    return (
      !VALUE_KEYS.includes(key) && typeof value === 'string' && value.trim() !== '' && !readsAsNumber(value)
    );
  });

/** What else names a row whose value is known, such as its year. */
const numberKey = (row: JsonRecord) =>
  Object.keys(row).find((key) => !VALUE_KEYS.includes(key) && isNumber(row[key]));

const isNumber = (value: unknown) =>
  typeof value === 'number' || (typeof value === 'string' && readsAsNumber(value));

function fromRows(
  rows: JsonRecord[],
  type: ChartType,
  name: unknown,
): Partial<Gathered> & { series: RawSeries[] } {
  if (type === 'scatter') {
    return { series: [{ name, x: rows.map((row) => row['x']), y: rows.map((row) => row['y']) }] };
  }
  // Each row is searched by itself, so { value: 1 } and { count: 2 } still make one list, 1 and 2.
  const valueKeys = rows.map((row) => firstOf(VALUE_KEYS, row));
  const hasValues = valueKeys.some(Boolean);
  // A number may name a row only when values are known: { year: 2023, value: 3 } is labelled 2023,
  // but without a value key the year becomes a series.
  const keys = rows.map((row) => labelKey(row) ?? (hasValues ? numberKey(row) : undefined));
  const labels = rows.map((row, i) => (keys[i] === undefined ? String(i + 1) : printed(row[keys[i]])));
  if (hasValues) {
    // Null is a meant gap to parseNumber, while undefined would be reported as no number.
    const values = rows.map((row, i) => (valueKeys[i] === undefined ? null : row[valueKeys[i]]));
    return { labels, series: [{ name, values }] };
  }
  // The set keeps the order in which members first appear. A member missing from some rows still
  // gets a full list, with null in those rows.
  const names = new Set(
    rows.flatMap((row, i) => Object.keys(row).filter((key) => key !== keys[i] && isNumber(row[key]))),
  );
  return {
    labels,
    series: [...names].map((key) => ({
      name: key,
      values: rows.map((row) => (Object.hasOwn(row, key) ? row[key] : null)),
    })),
  };
}
