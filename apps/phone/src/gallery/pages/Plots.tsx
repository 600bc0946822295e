/*
 * Draws sample charts and graphs through the block that shows them in rich text. Each example is a
 * title and a plain object, which is turned into JSON because the block takes its data as text.
 * Two more specimens, at the end, cover a body that is still arriving and one that is broken. The
 * long series are computed from sines instead of random numbers, so each render shows the same
 * picture.
 */
import { GraphBlock } from '#/features/rich-text/GraphBlock';
import { Specimen } from '#/gallery/Specimen';

/**
 * Charts with these labels need as many values as labels: twelve, or six where only the first half
 * of the year is taken.
 */
const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
/**
 * Calls value with 0 up to count - 1, so many(3, (i) => i * 2) gives 0, 2, 4.
 */
const many = (count: number, value: (i: number) => number) =>
  Array.from({ length: count }, (_, i) => value(i));
/**
 * A slow wave with a faster, smaller one on top. It starts at 50 and stays between 3 and 97, as
 * the two swings add up to at most 47. Being above zero, its remainders are never negative: 30 +
 * (wave(i) % 37) lies between 30 and 66.
 */
const wave = (i: number) => Math.round(50 + 40 * Math.sin(i / 5) + 7 * Math.sin(i * 2.3));

/**
 * Typed loosely, so that data of a wrong shape fits in too, such as the last example with its text
 * among the numbers. A single series may be given as bare values, and null marks a gap, as for
 * April in the cash flow. The eight cities share one wave: each starts 9 steps further along and
 * lies 12 higher than the one before, which keeps their lines apart. The sunspots run from 2010 to
 * just before 2020, as 1999 / 200 is 9.995.
 */
const CHARTS: [string, object][] = [
  [
    'Bars of two series',
    {
      title: 'Sales and costs',
      unit: '$',
      labels: MONTHS.slice(0, 6),
      series: [
        { name: 'Sales', values: [1200, 1900, 1600, 2400, 2100, 2800] },
        { name: 'Costs', values: [900, 1100, 1500, 1400, 1700, 1500] },
      ],
      caption: 'Without the shop in Porto.',
    },
  ],
  [
    'Stacked, with gaps and negative values',
    {
      title: 'Cash flow',
      stacked: true,
      labels: MONTHS,
      series: [
        { name: 'In', values: [5, 7, 6, null, 9, 8, 7, 6, 9, 11, 12, 14] },
        { name: 'Out', values: [-3, -4, -8, null, -5, -4, -6, -7, -5, -6, -7, -9] },
      ],
    },
  ],
  [
    'Bars to the side, with long labels',
    {
      type: 'barh',
      title: 'Hours of sunshine in a year in some cities that people like to visit in spring',
      unit: 'h',
      labels: [
        'Lisbon',
        'Llanfairpwllgwyngyllgogerychwyrndrobwllllantysiliogogogoch',
        'Reykjavík',
        'Marseille',
      ],
      values: [2806, 1490, 1326, 2858],
    },
  ],
  [
    'A line through a hundred values',
    {
      type: 'line',
      title: 'Heart rate',
      unit: 'bpm',
      y_label: 'Beats',
      x_label: 'Minutes',
      values: many(100, wave),
    },
  ],
  [
    'Areas on each other',
    {
      type: 'area',
      stacked: true,
      title: 'Energy',
      unit: 'kWh',
      labels: MONTHS,
      series: [
        { name: 'Sun', values: [2, 3, 6, 9, 12, 14, 14, 12, 8, 5, 3, 2] },
        { name: 'Grid', values: [9, 8, 6, 4, 2, 1, 1, 2, 4, 6, 8, 9] },
      ],
    },
  ],
  [
    'A pie',
    {
      type: 'pie',
      title: 'Where the money went',
      unit: '€',
      labels: ['Rent', 'Food', 'Travel', 'Books', 'Sport', 'Music', 'Gifts'],
      values: [950, 420, 310, 60, 45, 30, 25],
    },
  ],
  [
    'Dots',
    {
      type: 'scatter',
      title: 'Height and weight',
      x_label: 'Height (cm)',
      unit: 'kg',
      series: [
        { name: 'Cats', x: many(20, (i) => 20 + (wave(i) % 11)), y: many(20, (i) => 3 + (wave(i * 3) % 5)) },
        { name: 'Dogs', x: many(20, (i) => 30 + (wave(i) % 37)), y: many(20, (i) => 8 + (wave(i * 7) % 31)) },
      ],
    },
  ],
  [
    'A distribution',
    { type: 'histogram', title: 'Waiting times', unit: 'min', values: many(200, (i) => wave(i) / 3) },
  ],
  [
    'As many series as there may be',
    {
      type: 'line',
      title: 'Rain in eight cities',
      unit: 'mm',
      labels: MONTHS,
      series: ['Lisbon', 'Porto', 'Faro', 'Braga', 'Évora', 'Coimbra', 'Funchal', 'Ponta Delgada'].map(
        (name, city) => ({ name, values: many(12, (i) => wave(i * 2 + city * 9) + city * 12) }),
      ),
    },
  ],
  [
    'As many dots as there may be, over years',
    {
      type: 'scatter',
      title: 'Sunspots',
      x_label: 'The year in which somebody looked at the sun and counted the spots on it',
      y_label: 'Spots that were counted on that day',
      series: [{ x: many(2000, (i) => 2010 + i / 200), y: many(2000, (i) => wave(i) * (1 + (i % 7))) }],
    },
  ],
  [
    'Small numbers, and names of unlike length',
    {
      title: 'Chance of rain',
      labels: ['A day at the seaside in early June', 'May', 'July'],
      values: [0.0021, 0.0038, 0.0009],
    },
  ],
  ['One value', { title: 'Just one', values: [42] }],
  ['Equal values', { type: 'line', title: 'Always the same', values: [7, 7, 7, 7] }],
  ['What had to be changed', { type: 'radar', title: 'Almost', values: ['1', 'two', 3] }],
];

/**
 * Expressions are strings, and the names of sliders can stand in them. With the first values, a =
 * 2 and b = 1, the wave is 2 sin x and the point lies at (0, 2). The ellipse takes t to 6.2832,
 * about 2π, which closes the curve. The last example has poles, where a line must not be drawn
 * across: 1/x at 0, and tan x at odd multiples of π/2.
 */
const GRAPHS: [string, object][] = [
  [
    'A graph with two sliders',
    {
      title: 'A wave',
      x: [-6, 6],
      y: [-3, 3],
      items: [
        { kind: 'fn', expr: 'f(x) = a*sin(b*x)', label: 'a sin bx' },
        { kind: 'fn', expr: 'cos(x)', dashed: true, label: 'cos x' },
        { kind: 'point', x: 0, y: 'a', label: 'A' },
      ],
      sliders: [
        { name: 'a', min: -3, max: 3, step: 0.5, value: 2 },
        { name: 'b', min: 0.5, max: 4, value: 1 },
      ],
    },
  ],
  [
    'Every kind of item',
    {
      items: [
        { kind: 'ineq', expr: 'x^2/4 - 3', op: '>' },
        { kind: 'polar', r: '2 + 2cos(3theta)', label: 'Rose' },
        { kind: 'param', x: '4cos(t)', y: '2sin(t)', t: [0, 6.2832], label: 'Ellipse' },
        { kind: 'vector', from: [0, 0], to: [3, 2] },
        { kind: 'segment', from: [-4, -2], to: [-1, 3] },
        { kind: 'vline', x: 5 },
      ],
    },
  ],
  [
    'Gaps and jumps',
    {
      title: 'tan x and 1/x',
      items: [
        { kind: 'fn', expr: 'tan(x)' },
        { kind: 'fn', expr: '1/x' },
      ],
    },
  ],
];

/**
 * Titles serve as keys, so they must differ within a list.
 */
const all = (examples: [string, object][], lang: 'chart' | 'graph') =>
  examples.map(([title, data]) => (
    <Specimen key={title} title={title} bare>
      <GraphBlock lang={lang} body={JSON.stringify(data)} complete />
    </Specimen>
  ));

/**
 * The broken body lacks the colon after "values", so it is not valid JSON. It is marked complete,
 * which sets it apart from the empty one that is still arriving.
 */
export const Plots = () => (
  <>
    {all(GRAPHS, 'graph')}
    {all(CHARTS, 'chart')}
    <Specimen title="While it arrives" bare>
      <GraphBlock lang="chart" body="" complete={false} />
    </Specimen>
    <Specimen title="Data that can't be read" bare>
      <GraphBlock lang="chart" body={'{"labels": ["a", "b"],\n "values" [1, 2]}'} complete />
    </Specimen>
  </>
);
