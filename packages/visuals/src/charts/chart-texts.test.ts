/*
 * Checks the words around a chart: tooltips, legend, table, CSV and number formats. The specs go
 * through ChartSpec.parse, and the expected texts are written out in full, so a change in
 * punctuation or rounding shows here.
 */
import { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { expect, test } from 'vitest';
import { chartCsv } from './chart-csv';
import { chartLegend, chartTable, tooltipRows, tooltipText } from './chart-texts';
import { chartNumberFormat, chartUnitFormat } from './number-formats';

const { full } = chartNumberFormat('en');
const words = { seriesName: (n: number) => `Series ${n}`, plain: full };
/**
 * February is a gap on purpose: the tooltip leaves it out, the table shows a dash and the CSV an
 * empty cell.
 */
const sales = ChartSpec.parse({
  labels: ['Jan', 'Feb'],
  series: [{ name: 'Sales', values: [12.5, null] }],
  unit: '$',
  x_label: 'Month',
});

test('a tooltip has a total where series stand on each other', () => {
  const stacked = ChartSpec.parse({
    labels: ['Mar'],
    series: [{ name: 'Sales', values: [12] }, { values: [8] }],
    stacked: true,
  });
  const tooltip = tooltipRows(stacked, { index: 0 }, full, words);
  expect(tooltipText(tooltip)).toBe('Mar, Sales: 12, Series 2: 8, Total: 20');
  // Side by side the values are not summed, so there is no total even with two series.
  expect(tooltipRows({ ...stacked, stacked: false }, { index: 0 }, full).total).toBeUndefined();
  expect(tooltipText(tooltipRows(sales, { index: 1 }, full))).toBe('Feb');
});

test('a table shows gaps, a legend only what needs explaining', () => {
  expect(chartTable(sales, chartUnitFormat('$', full))).toEqual({
    columns: ['', 'Sales'],
    rows: [
      ['Jan', '$12.5'],
      ['Feb', '–'],
    ],
  });
  expect(chartLegend(sales)).toEqual([]);
  const pie = ChartSpec.parse({ type: 'pie', labels: ['a', 'b'], series: [{ values: [1, 3] }] });
  expect(chartLegend(pie).map(({ share }) => share)).toEqual([0.25, 0.75]);
});

test('CSV keeps numbers plain and runs no formula', () => {
  expect(chartCsv(sales, full)).toBe('Month,Sales ($)\r\nJan,12.5\r\nFeb,');
  // "-5" stays a number, but "-2+3+cmd" merely begins like one and gets the apostrophe.
  const labels = ['=SUM(A1)', '-5', '-x', '-2+3+cmd', 'a, b', 'say "x"'];
  const csv = chartCsv(ChartSpec.parse({ labels, series: [{ values: labels.map(() => 1) }] }), full);
  expect(csv.split('\r\n').slice(1)).toEqual([
    "'=SUM(A1),1",
    '-5,1',
    "'-x,1",
    "'-2+3+cmd,1",
    '"a, b",1',
    '"say ""x""",1',
  ]);
  const many = ChartSpec.parse({ type: 'histogram', series: [{ values: [1000, 1500, 2000] }], bins: 2 });
  // The commas that group thousands force quotes around the bin's label.
  expect(chartCsv(many, full)).toContain('"1,000–1,500",1');
  const dots = ChartSpec.parse({
    type: 'scatter',
    series: [
      { x: [1], y: [2] },
      { x: [3], y: [4] },
    ],
    unit: 'kg',
  });
  // With several series a first column without a heading holds their names.
  expect(chartCsv(dots, full, words)).toBe(',x,y (kg)\r\nSeries 1,1,2\r\nSeries 2,3,4');
});

test('small numbers are not written as nothing', () => {
  // With two decimals 0.0012 would become 0, so it keeps more digits, while 0.006 may round to
  // 0.01.
  expect([0.0012, -0.004, 0.006, 0].map(full)).toEqual(['0.0012', '-0.004', '0.01', '0']);
});

// Currency signs go before the number but after its minus, and a blank unit adds nothing.
test.each([
  ['kg', 5, '5 kg'],
  ['%', 5, '5%'],
  ['°C', 5, '5°C'],
  ['€/h', 5, '€5/h'],
  ['$', -5, '-$5'],
  [' ', 5, '5'],
])('the unit "%s"', (unit, value, text) => {
  expect(chartUnitFormat(unit, full)(value)).toBe(text);
});
