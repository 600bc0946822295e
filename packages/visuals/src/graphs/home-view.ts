// What a graph shows before anybody moves it: the ranges of its spec, else what is worth seeing.

import type { GraphSpec } from '@ruvo/protocol/learning/graph-spec';
import {
  meetings,
  narrowed,
  type Range,
  spanOf,
  tellingHeights,
  USUAL,
  widthOf,
  withinGrowth,
} from './function-ranges';
import { readyItems } from './graph-formulas';
import { curveOf, pointOf } from './item-curve';
import type { Point } from './trace';
import type { Size, View } from './view';

const SAMPLES = 120;
const MARGIN = 0.08;

const homes = new WeakMap<GraphSpec, Map<number, View>>();

/** Found once for each shape of picture: sliders redraw the graph with every move of a finger. */
export function homeView(spec: GraphSpec, { width, height }: Size): View {
  if (spec.x && spec.y) return { x: spec.x, y: spec.y };
  const ratio = width / height;
  const views = homes.get(spec) ?? new Map<number, View>();
  const view = views.get(ratio) ?? findView(spec, ratio);
  homes.set(spec, views.set(ratio, view));
  return view;
}

/** The sliders' first values decide, so that the view stays where it is while one is moved. */
function findView(spec: GraphSpec, ratio: number): View {
  const sliders = Object.fromEntries((spec.sliders ?? []).map(({ name, value }) => [name, value]));
  const items = readyItems(spec)
    .map((ready, i) => ({ ready, item: spec.items[i]! }))
    .filter(({ ready }) => !ready.error);
  const points = items.flatMap(({ item, ready }) =>
    item.kind === 'point' ? [pointOf(item, ready, sliders)] : [],
  );

  // Shapes have a size of their own. They are what such a graph is about, and functions run through it.
  const shapes = items.flatMap(({ item, ready }): Point[] => {
    if (item.kind === 'segment' || item.kind === 'vector')
      return [item.from, item.to].map(([x, y]) => ({ x, y }));
    return item.kind === 'param' || item.kind === 'polar'
      ? sampled(curveOf(item, ready, sliders, USUAL, SAMPLES))
      : [];
  });
  if (shapes.length > 0) {
    const seen = [...shapes, ...points];
    const x = spec.x ?? around(seen.map((point) => point.x)) ?? USUAL;
    const y = spec.y ?? around(seen.map((point) => point.y)) ?? USUAL;
    return spec.x || spec.y ? { x, y } : alike({ x, y }, ratio);
  }

  const functions = items.filter(({ item }) => item.kind === 'fn' || item.kind === 'ineq');
  const free = functions.filter(({ item }) => item.kind !== 'fn' || !item.domain);
  const curvesOf = (some: typeof functions, range: Range) =>
    some.flatMap(({ item, ready }) => curveOf(item, ready, sliders, range, SAMPLES) ?? []);
  const marked = [
    ...points.map((point) => point.x),
    ...items.flatMap(({ item }) =>
      item.kind === 'fn' ? (item.domain ?? []) : item.kind === 'vline' ? [item.x] : [],
    ),
  ];
  const usual = curvesOf(free, USUAL);
  const widths = usual.map(widthOf);
  const own = functions.length > 0 ? widths.flatMap(({ range }) => range) : USUAL;
  const met = spec.x || widths.length < 2 ? [] : meetings(usual, spanOf(own));
  const metAt = met.map((point) => point.x);
  const places = [...marked, ...metAt, ...widths.flatMap(({ telling }) => telling)];
  const x =
    spec.x ?? around([...withinGrowth(spanOf([...own, ...metAt]), usual, places), ...marked]) ?? USUAL;
  const curves = curvesOf(functions, x).map((curve) => ({ curve, line: sampled(curve) }));
  const heights = curves.flatMap(({ curve, line }) => tellingHeights(curve, line));
  const y = spec.y ?? around([...heights, ...[...met, ...points].map((point) => point.y)]) ?? USUAL;
  if (spec.x || free.length === 0) return { x, y };
  const seen = curves.flatMap(({ line }) => line.filter((point) => point.y >= y[0] && point.y <= y[1]));
  return { x: narrowed(x, [...marked, ...seen.map((point) => point.x)]), y };
}

const sampled = (curve: ReturnType<typeof curveOf>): Point[] =>
  curve
    ? Array.from({ length: SAMPLES + 1 }, (_, i) =>
        curve.at(curve.from + ((curve.to - curve.from) * i) / SAMPLES),
      ).filter(({ x, y }) => Number.isFinite(x) && Number.isFinite(y))
    : [];

/** The range that holds these values with some room around them, and zero if it is near. */
function around(values: number[]): [number, number] | null {
  const known = values.filter(Number.isFinite);
  if (known.length === 0) return null;
  let low = known.reduce((a, b) => Math.min(a, b));
  let high = known.reduce((a, b) => Math.max(a, b));
  const span = high - low;
  if (low > 0 && low < span) low = 0;
  if (high < 0 && -high < span) high = 0;
  const room = (high - low) * MARGIN || Math.max(1, Math.abs(low) * 0.5);
  return [low - room, high + room];
}

/** Widens one axis until a unit is as long on both. `ratio` is the width of the picture to its height. */
function alike({ x, y }: View, ratio: number): View {
  const [across, up] = [x[1] - x[0], y[1] - y[0]];
  const widened = ([low, high]: readonly [number, number], span: number): [number, number] => [
    (low + high - span) / 2,
    (low + high + span) / 2,
  ];
  return across < up * ratio ? { x: widened(x, up * ratio), y } : { x, y: widened(y, across / ratio) };
}
