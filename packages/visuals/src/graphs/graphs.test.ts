/*
 * Checks graphs from spec to screen: how curves break, which view is chosen without ranges, and
 * how taps, panning, zooming, ticks and numbers behave. Most tests send plain items through the
 * schema and `buildGraph`, then look at the drawn items or the view. They share one picture size
 * and, unless a test gives its own ranges, one window, so expected places can be worked out by
 * hand. The tests without ranges pass an empty object instead, which makes the home view decide.
 */
import { GraphSpec } from '@ruvo/protocol/learning/graph-spec';
import { expect, test } from 'vitest';
import { niceTicks } from '../axes/nice-ticks';
import { buildGraph } from './build-graph';
import { formatNumber } from './format-number';
import { nearestPoint } from './nearest-point';
import { pan, toWorld, type View, zoom } from './view';

const SIZE = { width: 300, height: 200 };
/**
 * With this size a unit is 30 points across and 20 up, and the origin lies at (150, 100).
 */
const WINDOW = { x: [-5, 5] as [number, number], y: [-5, 5] as [number, number] };

const graph = (items: unknown[], more: object = WINDOW, sliders?: Record<string, number>) =>
  buildGraph(GraphSpec.parse({ items, ...more }), { ...SIZE, sliders });

const pieces = (expr: string) => graph([{ kind: 'fn', expr }]).items[0]!.paths.length;

// Steepness alone must not break a curve, as 1000x shows. Between -5 and 5, tan x has four poles
// (about ±1.57 and ±4.71), which makes five pieces, and floor(x) has ten steps.
test('a curve breaks where it jumps or has no value, and only there', () => {
  expect(pieces('f(x) = x^2')).toBe(1);
  expect(pieces('x^9')).toBe(1);
  expect(pieces('1000x')).toBe(1);
  expect(pieces('1/x')).toBe(2);
  expect(pieces('tan x')).toBe(5);
  expect(pieces('floor(x)')).toBe(10);
  expect(pieces('ln(-1 - x^2)')).toBe(0);
});

// The root has no value beyond ±2, so the trace has to find the ends closely; the x axis is at
// height 100.
test('a half circle reaches the axis', () => {
  const [piece] = graph([{ kind: 'fn', expr: 'sqrt(4 - x^2)' }]).items[0]!.pieces;
  for (const end of [piece![0]!, piece!.at(-1)!]) expect(end.y).toBeCloseTo(100, 0);
});

test('a straight line is two points long', () => {
  // At x = -5 the value -2.5 lands at 150, and at x = 5 the value 2.5 lands at 50.
  expect(graph([{ kind: 'fn', expr: 'x/2' }]).items[0]!.paths).toEqual(['M0 150L300 50']);
});

test('sliders move the curve but not what is shown', () => {
  const spec = GraphSpec.parse({
    items: [
      { kind: 'fn', expr: 'a*x^2' },
      { kind: 'point', x: 1, y: 'a' },
    ],
    sliders: [{ name: 'a', min: 0, max: 100, value: 1 }],
  });
  // The view comes from the slider's value in the spec, not from the one passed here, so 1 and 50
  // must give the same.
  const [before, after] = [1, 50].map((a) => buildGraph(spec, { ...SIZE, sliders: { a } }));
  expect(after!.view).toEqual(before!.view);
  expect(after!.items[0]!.paths).not.toEqual(before!.items[0]!.paths);
  const { sx, sy } = before!.items[1]!.points[0]!;
  expect(toWorld(before!.view, 300, 200, sx, sy)).toEqual({ x: expect.closeTo(1), y: expect.closeTo(1) });
});

test('without ranges, the interesting part is shown', () => {
  const view = (...items: unknown[]) => graph(items, {}).view;
  const { y } = view({ kind: 'fn', expr: '1/x' });
  expect(y[1]).toBeLessThan(20);
  const circle = view({ kind: 'polar', r: 'r(theta) = 3' });
  // A circle stays round only if units are equally long on both axes, so the ranges relate like
  // 300 to 200.
  expect((circle.x[1] - circle.x[0]) / (circle.y[1] - circle.y[0])).toBeCloseTo(1.5);
  expect(view({ kind: 'vector', from: [0, 0], to: [300, 0] }).x[1]).toBeGreaterThan(300);
  const flat = view({ kind: 'fn', expr: '7' }).y;
  expect(flat[0] < 7 && flat[1] > 7).toBe(true);
});

// Several rows have their landmarks far outside the usual -10 to 10, or in a very small part of
// it, like the narrow peak at 3.21.
test.each<[string, top: [number, number], zeros: number[]]>([
  ['exp(-x^2)', [0, 1], []],
  ['x^2 - 4x + 3', [2, -1], [1, 3]],
  ['-0.05(x - 40)^2 + 80', [40, 80], [0, 80]],
  ['x - x^2/100', [50, 25], [0, 100]],
  ['cos(x/20)', [0, 1], [-31.4, 31.4]],
  ['exp(-(x - 3.21)^2 * 200)', [3.21, 1], []],
  ['x^2 - 0.01', [0, -0.01], [-0.1, 0.1]],
])('without ranges, the turn and the zeros of %s can be seen', (expr, [x, y], zeros) => {
  const { view } = graph([{ kind: 'fn', expr }], {});
  // The place as a share of the range: 0 and 1 are the edges, so what can be seen lies strictly
  // between.
  const at = (place: number, [low, high]: readonly [number, number]) => (place - low) / (high - low);
  const places = [[x, y], ...zeros.map((zero) => [zero, 0])].map(([a = 0, b = 0]) => [
    at(a, view.x),
    at(b, view.y),
  ]);
  for (const place of places.flat()) expect(place > 0 && place < 1, String(places)).toBe(true);
  // It stands out from the axis, too.
  expect(Math.abs(at(y, view.y) - at(0, view.y))).toBeGreaterThan(0.15);
});

test.each<[string[], x: [number, number], y: [number, number]]>([
  [['e^x'], [-6, 4], [-3, 30]],
  [
    ['e^x', 'x + 5'],
    [-6, 4],
    [-3, 30],
  ],
  [
    ['10 + 0.2x', '0.3x'],
    [-80, 120],
    [-30, 40],
  ],
  [['-5x^2 + 20x + 2'], [-12, 24], [-100, 40]],
  // The first has no end where the others meet.
  [
    ['1/x', 'x', '-x'],
    [-12, 12],
    [-15, 15],
  ],
  // They would lie on each other, or one would lie flat.
  [
    ['x', '1.01x + 1'],
    [-12, 12],
    [-15, 15],
  ],
  [
    ['sin(x)', 'x/50'],
    [-12, 12],
    [-2, 2],
  ],
])('without ranges, %j show their growth, and where they meet', (list, x, y) => {
  const { view } = graph(
    list.map((expr) => ({ kind: 'fn', expr })),
    {},
  );
  // The ranges in the table are outer limits. The view must stay inside them and fill more than
  // half: for -6 to 4 it has to be wider than 5.
  const within = ([low, high]: readonly [number, number], [least, most]: [number, number]) =>
    low >= least && high <= most && high - low > (most - least) / 2;
  expect(within(view.x, x) && within(view.y, y), JSON.stringify(view)).toBe(true);
});

test('one broken item leaves the others', () => {
  // No slider is called "b", so the first formula fails while the second item is still shaded.
  const { items } = graph([
    { kind: 'fn', expr: 'x + b' },
    { kind: 'ineq', expr: 'y = x', op: '<' },
  ]);
  expect(items[0]!.error).toContain('“b”');
  expect(items[1]).toMatchObject({ error: null, dashed: true, fill: expect.stringMatching(/^M.*Z$/) });
});

test('a tap finds the curve, and a point on it first', () => {
  const model = graph([
    { kind: 'fn', expr: 'x' },
    { kind: 'point', x: 2, y: 2 },
  ]);
  expect(nearestPoint(model, 150, 110, 22)?.label).toMatch(/^\(−?0\.\d+, −?0\.\d+\)$/);
  // The point is drawn at (210, 60). The line runs slightly closer to this tap, yet the point has
  // to win.
  expect(nearestPoint(model, 215, 62, 22)?.label).toBe('(2, 2)');
  expect(nearestPoint(model, 20, 20, 22)).toBeNull();
});

test('panning follows the finger, and zooming keeps what lies under it', () => {
  const view: View = { x: [0, 10], y: [0, 10] };
  // 30 of 300 points are a tenth of the width, so x moves by 1 of its 10 units; y moves the other
  // way because the screen counts downwards.
  expect(pan(view, 30, 20, 300, 200)).toEqual({ x: [-1, 9], y: [1, 11] });
  const nearer = zoom(view, 2, 60, 40, 300, 200);
  expect(toWorld(nearer, 300, 200, 60, 40)).toEqual(toWorld(view, 300, 200, 60, 40));
  expect(nearer.x[1] - nearer.x[0]).toBeCloseTo(5);
  let deepest = view;
  // Without a limit to the depth, the range would shrink until both ends were the same number, and
  // no ticks would be left.
  for (let i = 0; i < 100; i++) deepest = zoom(deepest, 50, 60, 40, 300, 200);
  expect(
    buildGraph(GraphSpec.parse({ items: [{ kind: 'fn', expr: 'x' }] }), { ...SIZE, view: deepest }).xTicks
      .values.length,
  ).toBeGreaterThan(1);
});

// The values must match exactly, so rounding errors from adding up steps would fail. Empty and
// endless ranges give no ticks.
test.each<[number, number, number, number[]]>([
  [0, 10, 5, [0, 2, 4, 6, 8, 10]],
  [-0.25, 0.31, 5, [-0.2, -0.1, 0, 0.1, 0.2, 0.3]],
  [3, 3, 5, []],
  [0, Number.POSITIVE_INFINITY, 5, []],
])('ticks from %d to %d', (low, high, count, values) => {
  expect(niceTicks(low, high, count).values).toEqual(values);
});

// Fewer digits are kept as numbers grow, and negative ones get a real minus sign, not a hyphen.
test.each([
  [1 / 3, '0.333'],
  [-2, '−2'],
  [0.00002, '2×10⁻⁵'],
  [12_345_678, '1.235×10⁷'],
  [1234.56, '1234.6'],
])('%d is written %s', (value, text) => {
  expect(formatNumber(value)).toBe(text);
});
