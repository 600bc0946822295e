import { expect, test } from 'vitest';
import { chartTypeOf, looksLikeChart, unwrapChart } from './chart-data';
import { ChartSpec } from './chart-spec';

test.each([
  ['Horizontal Bar', 'barh'],
  ['horizontal-BAR', 'barh'],
  ['Bar Chart', null],
  ['h-bar', null],
  ['HIST', 'histogram'],
  ['constructor', null],
])('"%s" names %s', (type, expected) => {
  expect(chartTypeOf({ type }).type).toBe(expected);
});

test('an empty type is skipped, a blank one is none', () => {
  expect(chartTypeOf({ type: '', kind: 'pie' }).type).toBe('pie');
  expect(chartTypeOf({ type: ' ', kind: 'pie' })).toEqual({ raw: '', type: null });
});

test('wrappers are taken off once', () => {
  expect(unwrapChart({ chart: { type: 'line', values: [1, 2] } })).toEqual({ type: 'line', values: [1, 2] });
  expect(unwrapChart({ type: 'bar', data: { labels: ['a'], datasets: [] } })).toEqual({
    type: 'bar',
    labels: ['a'],
    datasets: [],
  });
  expect(unwrapChart({ labels: ['a', 'b'], data: [3, 4] })).toEqual({ labels: ['a', 'b'], values: [3, 4] });
  expect(unwrapChart({ data: [3, 4] })).toEqual({ data: [3, 4] });
});

test.each<[unknown, boolean]>([
  [{ chart: { data: { values: [1] } } }, false],
  [{ data: [3, 4] }, false],
  [{ type: 'bar', items: [{ kind: 'fn', expr: 'x' }] }, false],
  [{ rows: [{ kind: 'point' }] }, false],
  [{ items: [{ label: 'a', value: 1 }] }, true],
  [{ x: [1, 2], y: [3, 4] }, true],
  [{ x: [], y: [] }, false],
  [{ x: [1], y: [2], items: [] }, false],
  [[1, 2], false],
  [null, false],
  [{ type: 'pie' }, true],
])('%j looks like a chart: %s', (data, expected) => {
  expect(looksLikeChart(data)).toBe(expected);
});

test.each<[object, string, string]>([
  [
    { type: 'scatter', series: [{ x: [1, 2, 3], y: [1, 2] }] },
    'series.0',
    'a scatter series needs x and y lists of the same length',
  ],
  [{ series: [{ values: [1] }, {}] }, 'series.1.values', 'values must be a non-empty list of numbers'],
  [{ series: [{ values: [null] }] }, 'series', 'the chart needs at least one number'],
  [{ type: 'pie', series: [{ values: [3, -1] }] }, 'series.0.values', 'pie values must not be negative'],
  [
    { type: 'pie', series: [{ values: [0, 0] }] },
    'series.0.values',
    'a pie needs at least one value above 0',
  ],
])('%j is refused', (data, path, message) => {
  const [issue] = ChartSpec.safeParse(data).error?.issues ?? [];
  expect([issue?.path.join('.'), issue?.message]).toEqual([path, message]);
});

test('limits hold, and defaults are filled in', () => {
  const spec = { series: [{ values: [1] }] };
  expect(ChartSpec.parse({ ...spec, more: 1 })).toEqual({ version: 1, type: 'bar', ...spec });
  for (const wrong of [{ bins: 1 }, { bins: 31 }, { version: 2 }, { series: [{ values: [Number.NaN] }] }]) {
    expect(ChartSpec.safeParse({ ...spec, ...wrong }).success).toBe(false);
  }
});
