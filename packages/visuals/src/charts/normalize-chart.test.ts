/*
 * Feeds loosely written charts through normalizeChart and compares the cleaned data together with
 * the warnings, so a silent change of data fails as well. Later tests cover the reading of single
 * numbers, the tolerant JSON reader and the texts that tell where an error stands.
 */
import { expect, test } from 'vitest';
import { relaxedJson, where } from '../fences/relaxed-json';
import { normalizeChart, parseChartSpec } from './normalize-chart';

/**
 * Gives null for data that is no chart, the bare message for a failed one, and otherwise the
 * fields under test, which lets one helper serve all three outcomes.
 */
const normal = (data: unknown) => {
  const chart = normalizeChart(data);
  if (!chart) return null;
  if (!chart.ok) return chart.error;
  const { labels, series, type } = chart.spec;
  return { type, labels, series, warnings: chart.warnings };
};

test('rows become series', () => {
  const rows = [
    { month: 'Jan', sales: 10, cost: '7' },
    { month: 'Feb', sales: 12 },
  ];
  expect(normal({ data: rows })).toEqual({
    type: 'bar',
    labels: ['Jan', 'Feb'],
    series: [
      { name: 'sales', values: [10, 12] },
      { name: 'cost', values: [7, null] },
    ],
    warnings: ['Values were written as text.'],
  });
  // A bare list of rows is not taken for a chart; the same rows under `data` or `rows` are.
  expect(normal([{ label: 'a', value: 1 }])).toBeNull();
  expect(
    normal({
      rows: [
        { label: 'a', value: 1 },
        { name: 'b', count: 2 },
      ],
    }),
  ).toMatchObject({
    labels: ['a', 'b'],
    series: [{ values: [1, 2] }],
  });
  expect(normal({ type: 'bar', rows: [{ year: 2023, value: 3 }] })).toMatchObject({
    labels: ['2023'],
    series: [{ values: [3] }],
  });
  // A year written as text reads as a number, so it can't name the row, and `sold` is no known
  // value key. The row is therefore numbered 1 and both members become series.
  expect(normal({ type: 'bar', rows: [{ year: '2023', sold: 3 }] })).toMatchObject({
    labels: ['1'],
    series: [{ name: 'year' }, { name: 'sold' }],
  });
});

test('pairs become a scatter chart', () => {
  // The longer list is cut to the shorter one, so the 3 has no partner and goes without a warning.
  expect(normal({ x: [1, 2, 3], y: [3, 4] })).toEqual({
    type: 'scatter',
    labels: undefined,
    series: [{ x: [1, 2], y: [3, 4] }],
    warnings: [],
  });
  expect(
    normal({
      type: 'scatter',
      rows: [
        { x: 'a', y: 1 },
        { x: 2, y: 2 },
      ],
    }),
  ).toMatchObject({
    series: [{ x: [2], y: [2] }],
    warnings: ['series[0]: 1 point(s) without numbers were left out.'],
  });
  expect(normal({ type: 'scatter', x: [1], y: [2] })).toBe(
    'series: This chart needs labels and series (or rows of label and value).',
  );
});

test('gaps are named, meant ones are not', () => {
  expect(normal({ values: [1, null, 'x', 4] })).toMatchObject({
    labels: ['1', '2', '3', '4'],
    series: [{ values: [1, null, null, 4] }],
    warnings: ['Not a number, left as a gap: 3.'],
  });
  // Seven letters leave gaps at 2 to 8, of which five are named before the ellipsis.
  expect(normal({ values: [1, ...'abcdefg'] })).toMatchObject({
    warnings: ['Not a number, left as a gap: 2, 3, 4, 5, 6….'],
  });
  expect(normal({ values: ['a'] })).toBe('series: the chart needs at least one number');
});

test('too much is cut, and said', () => {
  const many = (length: number, value: unknown = 1) => Array.from({ length }, () => value);
  // Of 15 slices the first 11 stay, and the other four, each 1, add up to 4.
  expect(normal({ type: 'pie', values: many(15) })).toMatchObject({
    labels: expect.objectContaining({ length: 12, 11: 'Other' }),
    series: [{ values: [...many(11), 4] }],
    warnings: ['Slices past 11 were merged into one.'],
  });
  expect(normal({ type: 'pie', values: many(12) })).toMatchObject({ warnings: [] });
  expect(normal({ series: many(10, { values: [1] }) })).toMatchObject({
    warnings: ['Only the first 8 series are shown.'],
  });
  expect(normal({ values: many(150) })).toMatchObject({ warnings: ['Only the first 100 values are shown.'] });
  // A histogram takes up to 500 values, where charts with labels stop at 100.
  expect(normal({ type: 'hist', values: many(600) })).toMatchObject({
    warnings: ['Only the first 500 values are shown.'],
  });
  // The limit of 120 includes the ellipsis, which leaves 119 letters.
  const titled = normalizeChart({ values: [1], title: 't'.repeat(130) });
  expect(titled?.ok && titled.spec.title).toBe(`${'t'.repeat(119)}…`);
});

test('unknown types are drawn as bars, and series keep their order', () => {
  expect(normal({ type: 'Radar', series: { 2024: [1], 2023: [2] } })).toMatchObject({
    type: 'bar',
    series: [{ name: '2023' }, { name: '2024' }],
    warnings: ['Unknown chart type "radar", drawn as a bar chart.'],
  });
});

// Text is converted, fractions are rounded and 99 is capped at 30. 1.5 is left out because the
// lower limit of 2 is checked before rounding.
test.each([
  ['12', 12],
  [2.5, 3],
  [1.5, undefined],
  [99, 30],
  ['', undefined],
])('bins %j are %j', (bins, expected) => {
  const chart = normalizeChart({ type: 'histogram', values: [1, 2], bins });
  expect(chart?.ok && chart.spec.bins).toBe(expected);
});

// Null stands for a gap here, as normalizeChart turns unreadable values into one. Commas are
// dropped wherever they stand, so "1,5" is 15, and a currency sign is only understood in front.
// The 1 beside each value keeps the chart valid, since it needs at least one number.
test.each<[unknown, number | null]>([
  ['1,000', 1000],
  ['1\u202f000', 1000],
  ['-$5', -5],
  ['45%', 45],
  ['1e3', 1000],
  ['1,5', 15],
  ['5 €', null],
  ['n/a', null],
  ['0x10', null],
  [true, null],
])('%j reads as %j', (value, expected) => {
  expect(normal({ values: [value, 1] })).toMatchObject({ series: [{ values: [expected, 1] }] });
});

test('JSON may have commas too many, and says where it breaks', () => {
  expect(relaxedJson(' {"a": [1, 2, ],\n} ')).toEqual({ ok: true, data: { a: [1, 2] } });
  // The comma inside the string must survive; only the one before the closing bracket goes.
  expect(relaxedJson('{"a": "x, ]", "b": [1,]}')).toEqual({ ok: true, data: { a: 'x, ]', b: [1] } });
  const place = (text: string) => /\((.*)\)/.exec(JSON.stringify(relaxedJson(text, 'chart')))?.[1];
  // Lines and columns count from 1, and blank lines before the text are not counted.
  expect(place('\n\n[1,\n')).toBe('line 1, column 4');
  expect(place('{"a": 1,\nb: 2}')).toBe('line 2, column 1');
  expect(place('nope')).toBe('line 1, column 1');
  expect(place('{"a": 1]')).toBe('line 1, column 8');
  expect(place('[1] 2')).toBe('line 1, column 5');
  expect(place('"open')).toBe('line 1, column 1');
  // The message has no "series:" in front because this record isn't recognised as a chart at all.
  expect(parseChartSpec('{"a": 1}')).toEqual({
    ok: false,
    error: 'This chart needs labels and series (or rows of label and value).',
  });
  expect([where(['items', 3, 'expr']), where([], 'chart'), where([0])]).toEqual([
    'items[3].expr',
    'chart',
    '[0]',
  ]);
});
