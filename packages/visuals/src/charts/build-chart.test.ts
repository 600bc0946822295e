/*
 * Checks the chart geometry by numbers, without drawing anything. Most tests parse a small spec,
 * pass it to buildChart at one fixed size and compare positions or SVG paths in the model;
 * chartHit then gets that model with made-up touches. Scales, bins, shapes and colours are also
 * called directly.
 */
import { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { describe, expect, test } from 'vitest';
import { buildChart } from './build-chart';
import { chartColor } from './chart-color';
import { chartHit } from './chart-hit';
import { histogramBins } from './histogram-bins';
import { arcPath, roundedBar } from './shapes';
import { valueScale } from './value-scale';

const SIZE = { width: 340, height: 220 };
/**
 * Gives '0', '1', '2' and so on; with map(Number) the same list also serves as values.
 */
const labelled = (count: number) => Array.from({ length: count }, (_, i) => String(i));
/**
 * There are as many labels as the longest series has values; `more` is spread last, so it can
 * replace them.
 */
const spec = (type: string, series: (number | null)[][], more: object = {}) =>
  ChartSpec.parse({
    type,
    series: series.map((values) => ({ values })),
    labels: labelled(Math.max(...series.map(({ length }) => length))),
    ...more,
  });
const build = (...args: Parameters<typeof spec>) => buildChart(spec(...args), SIZE);

describe('the value axis', () => {
  test.each<[string, (number | null)[], number, number]>([
    ['bar', [0, 0], 0, 1],
    ['line', [5], 4, 6],
    ['line', [10, 100], 0, 120],
    ['line', [60, 100], 50, 110],
    ['bar', [-3, 7], -4, 8],
  ])('of a %s chart of %j runs from %d to %d', (type, values, lo, hi) => {
    const scale = valueScale(spec(type, [values]), 4);
    expect([scale.lo, scale.hi]).toEqual([lo, hi]);
    // toSorted returns a copy, so this compares the ticks with their own order: they must ascend.
    expect(scale.ticks).toEqual(scale.ticks.toSorted((a, b) => a - b));
  });

  test('writes units, and large numbers short', () => {
    const { valueTicks } = build('bar', [[-2000, 500]], { unit: '$' });
    expect(valueTicks.map(({ label }) => label)).toEqual(expect.arrayContaining(['-$2K', '$0']));
  });

  test('gives each tick a text of its own', () => {
    // Ticks from 1000 up try the compact form first, where neighbouring years could read the same.
    const years = ChartSpec.parse({ type: 'scatter', series: [{ x: [2010, 2020], y: [0.001, 0.012] }] });
    const { xTicks, valueTicks } = buildChart(years, SIZE);
    for (const ticks of [xTicks, valueTicks]) {
      expect(new Set(ticks.map(({ label }) => label)).size).toBe(ticks.length);
    }
  });
});

test('bars point away from zero and are round at their far ends', () => {
  const { bars, zero } = build('bar', [[3, -2]]);
  // y grows downwards: a positive bar ends at the zero line with its bottom, a negative one begins
  // there with its top.
  expect(bars[0]!.y + bars[0]!.h).toBeCloseTo(zero!);
  expect(bars[1]!.y).toBeCloseTo(zero!);
  const stacked = build(
    'bar',
    [
      [3, -1],
      [4, -2],
      [0, 5],
    ],
    { stacked: true },
  );
  // Only a rounded end puts an arc, "A", in the path. In category 0 the 4 lies outermost, as the 0
  // draws nothing; in category 1 the -2 ends the stack below zero and the 5 the one above.
  const round = stacked.bars
    .filter(({ d }) => d.includes('A'))
    .map(({ series, index }) => `${series}/${index}`);
  expect(round).toEqual(['1/0', '1/1', '2/1']);
  expect(build('bar', [[0, 0]]).bars.map(({ d }) => d)).toEqual(['', '']);
});

test('a line breaks at gaps and shows dots while there is room for them', () => {
  const { lines, dots } = build('line', [[1, 2, null, 4]], { stacked: true });
  // The 4 after the gap has no neighbour to join, so its part is a lone "M".
  expect(lines[0]!.d).toMatch(/^M[\d. ]+L[\d. ]+M[\d. ]+$/);
  expect(dots).toHaveLength(3);
  const long = build('line', [labelled(25).map(Number)]);
  expect([long.points.length, long.dots.length]).toEqual([25, 0]);
});

test('stacked areas stand on each other', () => {
  const { areas, points } = build(
    'area',
    [
      [1, 1],
      [2, 2],
    ],
    { stacked: true },
  );
  // Points are listed series by series, two each here, so 0 and 2 share the first category.
  const [first, second] = [points[0]!, points[2]!];
  expect(areas[1]!.d).toContain(`L${first.cx} ${first.cy}Z`);
  expect(second.cy).toBeLessThan(first.cy);
});

test('labels that would touch are tilted, cut and thinned out', () => {
  const flat = build('bar', [[1, 2]], { labels: ['a', 'b'] });
  expect(flat.categoryLabels[0]).toMatchObject({ rotate: 0, anchor: 'middle' });
  // In sum these fit: 30 characters of 6.6 and three gaps of 8 make 222 of about 300 points. But
  // half of the first label, 92 points, would reach past the left edge.
  const unlike = build('bar', [[1, 2, 3]], { labels: ['a day at the seaside in June', 'b', 'c'] });
  expect(unlike.categoryLabels[0]).toMatchObject({ rotate: -35 });
  const names = labelled(40).map((number) => `a very long label ${number}`);
  const { categoryLabels } = build('bar', [labelled(40).map(Number)], { labels: names });
  expect(categoryLabels.at(-1)).toMatchObject({ rotate: -35, text: 'a very long lab…' });
  // The first label's centre is some 32 points from the edge, which leaves a tilted text about 6
  // characters.
  expect(categoryLabels[0]!.text.length).toBeLessThan(10);
  // 40 labels get 7.6 points each and need 18, so every third one stays.
  expect(categoryLabels[1]!.index).toBe(3);
});

test('pies have gaps between slices, and a lone slice is a whole ring', () => {
  const { slices, pie } = build('pie', [[0, 5]]);
  expect(slices).toMatchObject([{ index: 1, share: 1 }]);
  expect(slices[0]!.d.match(/M/g)).toHaveLength(2);
  const model = build('pie', [[1, 1]]);
  // Turns a radius and a clockwise angle from twelve o'clock into a touch, the reverse of what
  // chartHit does.
  const at = (radius: number, angle: number) =>
    chartHit(model, pie!.cx + radius * Math.sin(angle), pie!.cy - radius * Math.cos(angle))?.index;
  const { r0, r1 } = pie!;
  // In turn: the centre, the outer part of the hole, 5 points past the rim (6 are allowed), 7
  // points past it, and exactly twelve o'clock, which belongs to the first slice.
  expect([at(0, 0), at(0.9 * r0, 1), at(r1 + 5, 4), at(r1 + 7, 4), at(r1, 0)]).toEqual([
    undefined,
    0,
    1,
    undefined,
    0,
  ]);
});

test('a touch finds the category above its label, and the later of two dots', () => {
  const bars = build('bar', [[1, 2]]);
  expect(chartHit(bars, 5, 50)).toBeNull();
  // 215 is below the plot, among the labels; only the picture's edges limit y.
  expect(chartHit(bars, bars.bands[1]!.center, 215)).toEqual({ index: 1 });
  const dots = buildChart(
    ChartSpec.parse({ type: 'scatter', series: [{ x: [1, 1, 9], y: [1, 1, 9] }] }),
    SIZE,
  );
  // Both dots are equally far, and chartHit lets an equal distance replace the earlier find.
  expect(chartHit(dots, dots.dots[0]!.cx + 10, dots.dots[0]!.cy)).toEqual({ index: 1, series: 0 });
});

test('histograms choose round bins, or the wanted number', () => {
  expect(histogramBins([7, 7]).edges.at(0)).toBe(6.5);
  expect(histogramBins([0, 1, 2, 10], 5).edges).toEqual([0, 2, 4, 6, 8, 10]);
  const { edges, counts, total } = histogramBins([1, 2, 3, 4, 5, 6, 7, 8, 9, null]);
  expect(counts.reduce((a, b) => a + b)).toBe(total);
  expect(edges.every(Number.isInteger)).toBe(true);
  expect(build('histogram', [[1, 2, 3, 4]]).type).toBe('histogram');
});

test('numbers too large to reckon with leave no "NaN" in a path', () => {
  for (const type of ['bar', 'barh', 'line', 'area', 'pie', 'histogram']) {
    const model = build(type, [[1.7e308, 1.7e308, 3]], { stacked: true });
    // JSON writes a NaN number as null, so this finds only those that were built into strings.
    expect(JSON.stringify(model)).not.toMatch(/"[^"]*[MLHVA ](NaN|-?Infinity)/);
  }
});

test('shapes', () => {
  expect(roundedBar(0, 0, 6, 0, 4, 'up')).toBe('');
  // The radius of 4 is cut to 3, half the bar's width.
  expect(roundedBar(0, 0, 6, 10, 4, 'up')).toBe('M0 10V3A3 3 0 0 1 3 0H3A3 3 0 0 1 6 3V10Z');
  expect(arcPath(0, 0, 0, 10, 0, Math.PI / 2)).toBe('M0 -10A10 10 0 0 1 10 0L0 0Z');
});

test('colours from outside', () => {
  const accepted = ['#abc', '#abcd', 'RED', ' rgb(1, 2, 3) ', 'hsl(120deg 50% 50%)'];
  expect(accepted.map(chartColor)).toEqual(accepted.map((color) => color.trim()));
  expect(['#abcde', 'transparent', 'var(--accent)', '', undefined].map(chartColor)).toEqual(
    Array(5).fill(null),
  );
});
