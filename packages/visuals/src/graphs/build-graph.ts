// Turns a graph's spec into what can be drawn: paths and points on a screen of this size.

import type { GraphItem, GraphSpec } from '@ruvo/protocol/learning/graph-spec';
import { niceTicks } from '../axes/nice-ticks';
import { clip } from './clip';
import { formatTick } from './format-number';
import { type ReadyItem, readyItems } from './graph-formulas';
import { homeView } from './home-view';
import { curveOf, pointOf, type Sliders } from './item-curve';
import { pathOf } from './path';
import { arrow, shadedRegion } from './shapes';
import { type Point, trace } from './trace';
import type { Size, View } from './view';

/**
 * The three lists run side by side: one index means the same tick in each.
 */
interface AxisTicks {
  values: number[];
  /** Their places in points of the screen. */
  screen: number[];
  labels: string[];
}

/**
 * All places in here are in points of the screen, not in units of the graph. For lines and curves,
 * `paths` and `pieces` match one to one, already cut to the picture and a little beside it.
 */
export interface DrawnItem {
  kind: GraphItem['kind'];
  color: string | undefined;
  label: string | undefined;
  /** What is stroked. */
  paths: string[];
  /** The shaded side of an "ineq", or the head of a "vector". */
  fill: string | null;
  dashed: boolean;
  points: { sx: number; sy: number }[];
  /** Why the item can't be drawn. */
  error: string | null;
  /** The curve's pieces, for finding the place that is nearest to a finger. */
  pieces: Point[][];
}

export interface GraphModel extends Size {
  view: View;
  grid: boolean;
  gridPath: string;
  axes: boolean;
  /** The height at which the x axis runs. */
  axisX: number;
  /** Where the y axis runs. */
  axisY: number;
  axisXInView: boolean;
  axisYInView: boolean;
  xTicks: AxisTicks;
  yTicks: AxisTicks;
  items: DrawnItem[];
}

interface Options extends Size {
  sliders?: Sliders;
  /** What somebody moved or zoomed to; the graph's own view when left out. */
  view?: View;
}

/** Points of the screen between two ticks, at most. */
const ROOM = { x: 110, y: 80 };

interface Place extends Size {
  view: View;
  toScreen: (point: Point) => Point;
  sliders: Sliders;
}

/**
 * Settles the view first, because the ticks, the origin and every item are placed through the
 * `toScreen` made from it. The formulas come from `readyItems`, which keeps them for each spec, so
 * a call with other slider values only evaluates them again.
 */
export function buildGraph(
  spec: GraphSpec,
  { width, height, sliders = {}, view: moved }: Options,
): GraphModel {
  const view = moved ?? homeView(spec, { width, height });
  const { x, y } = view;
  // Both axes are scaled on their own, and y is turned over because the screen counts downwards.
  // With y from -5 to 5 and a height of 200, 5 lands at 0, 0 at 100 and -5 at 200.
  const toScreen = (point: Point): Point => ({
    x: ((point.x - x[0]) / (x[1] - x[0])) * width,
    y: ((y[1] - point.y) / (y[1] - y[0])) * height,
  });
  // Zero may lie outside the view, so the axes can have places beyond the picture; the two
  // `InView` flags tell whether they fall inside.
  const origin = toScreen({ x: 0, y: 0 });
  const xTicks = ticksOf(x, width / ROOM.x, (value) => toScreen({ x: value, y: 0 }).x);
  const yTicks = ticksOf(y, height / ROOM.y, (value) => toScreen({ x: 0, y: value }).y);
  const ready = readyItems(spec);
  const place = { width, height, view, toScreen, sliders };
  return {
    width,
    height,
    view,
    grid: spec.grid ?? true,
    gridPath: [
      ...xTicks.screen.map((at) => `M${at} 0V${height}`),
      ...yTicks.screen.map((at) => `M0 ${at}H${width}`),
    ].join(''),
    axes: spec.axes ?? true,
    axisX: origin.y,
    axisY: origin.x,
    axisXInView: origin.y >= 0 && origin.y <= height,
    axisYInView: origin.x >= 0 && origin.x <= width,
    xTicks,
    yTicks,
    items: spec.items.map((item, i) => drawn(item, ready[i]!, place)),
  };
}

function ticksOf(
  range: readonly [number, number],
  count: number,
  toScreen: (value: number) => number,
): AxisTicks {
  // Small pictures still ask for two ticks: a height of 100 gives 100 / 80 = 1.25, which is raised
  // to 2.
  const { step, values } = niceTicks(range[0], range[1], Math.max(2, count));
  return {
    values,
    screen: values.map((value) => Math.round(toScreen(value) * 10) / 10),
    labels: values.map((value) => formatTick(value, step)),
  };
}

function drawn(item: GraphItem, ready: ReadyItem, place: Place): DrawnItem {
  // What every item has, drawn or not. Strict inequalities are dashed: an `op` of one character,
  // such as "<", leaves the border out.
  const nothing: DrawnItem = {
    kind: item.kind,
    color: item.color,
    label: item.kind === 'ineq' ? undefined : item.label,
    paths: [],
    fill: null,
    dashed: item.kind === 'fn' ? item.dashed === true : item.kind === 'ineq' && item.op.length === 1,
    points: [],
    error: ready.error,
    pieces: [],
  };
  // A broken item keeps its colour, label and error but gets no shape, and the others are drawn as
  // usual.
  return ready.error ? nothing : { ...nothing, ...shapeOf(item, ready, place) };
}

type Shape = Partial<Pick<DrawnItem, 'paths' | 'fill' | 'points' | 'pieces'>>;

const lines = (pieces: Point[][]): Shape => ({ pieces, paths: pieces.map((piece) => pathOf(piece)) });

function shapeOf(item: GraphItem, ready: ReadyItem, place: Place): Shape {
  const { view, toScreen, sliders, height } = place;
  if (item.kind === 'point') {
    const { x, y } = toScreen(pointOf(item, ready, sliders));
    // A coordinate may be a formula without a value here, such as a division by zero; such a point
    // is left out without an error.
    return { points: Number.isFinite(x) && Number.isFinite(y) ? [{ sx: x, sy: y }] : [] };
  }
  if (item.kind === 'vline') {
    // Only x is of use here; the line runs over the full height whatever y the view shows, and
    // `clip` drops it when x is too far outside.
    const { x } = toScreen({ x: item.x, y: 0 });
    return lines(
      clip(
        [
          { x, y: 0 },
          { x, y: height },
        ],
        place,
      ),
    );
  }
  if (item.kind === 'segment' || item.kind === 'vector') {
    const [from, to] = [item.from, item.to].map(([x, y]) => toScreen({ x, y })) as [Point, Point];
    if (item.kind === 'segment') return lines(clip([from, to], place));
    // The shaft stops where `arrow` says, and the head is filled apart from it. Only the shaft is
    // clipped.
    const { shaftEnd, head } = arrow(from, to);
    return { ...lines(clip([from, shaftEnd], place)), fill: head };
  }
  const curve = curveOf(item, ready, sliders, view.x, Math.ceil(place.width));
  if (!curve) return {};
  // Traced in screen points, so `clip` and `shadedRegion` can use the pieces directly. The shading
  // takes them uncut, while the stroked line is clipped.
  const pieces = trace((t) => toScreen(curve.at(t)), curve.from, curve.to, curve.steps);
  return {
    ...lines(pieces.flatMap((piece) => clip(piece, place))),
    fill: item.kind === 'ineq' ? shadedRegion(pieces, height, item.op.startsWith('>')) : null,
  };
}
