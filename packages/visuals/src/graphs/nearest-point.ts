import { clamp } from '@ruvo/protocol/values/clamp';
import type { GraphModel } from './build-graph';
import { formatNumber } from './format-number';
import type { Point } from './trace';
import { toWorld } from './view';

interface NearPoint {
  sx: number;
  sy: number;
  /** Its coordinates. */
  label: string;
}

/** The place on a drawn curve, or the drawn point, that is nearest to (x, y) and at most `radius` away. */
export function nearestPoint(model: GraphModel, x: number, y: number, radius: number): NearPoint | null {
  let nearest: Point | null = null;
  let closest = radius;
  const consider = (point: Point, reach: number) => {
    const distance = Math.hypot(point.x - x, point.y - y);
    if (distance - reach > closest) return;
    closest = distance - reach;
    nearest = point;
  };
  for (const { pieces, points } of model.items) {
    for (const piece of pieces) {
      for (const [index, to] of piece.entries()) consider(nearestOn(piece[index - 1] ?? to, to, x, y), 0);
    }
    // Points lie on curves, and are what a finger there means.
    for (const { sx, sy } of points) consider({ x: sx, y: sy }, POINT_REACH);
  }
  if (!nearest) return null;
  const { x: sx, y: sy } = nearest as Point;
  const world = toWorld(model.view, model.width, model.height, sx, sy);
  return { sx, sy, label: `(${formatNumber(world.x)}, ${formatNumber(world.y)})` };
}

const POINT_REACH = 10;

/** The place on the straight line from `a` to `b` that is nearest to (x, y). */
function nearestOn(a: Point, b: Point, x: number, y: number): Point {
  const [dx, dy] = [b.x - a.x, b.y - a.y];
  const length = dx * dx + dy * dy;
  const part = length > 0 ? clamp(((x - a.x) * dx + (y - a.y) * dy) / length, 0, 1) : 0;
  return { x: a.x + part * dx, y: a.y + part * dy };
}
