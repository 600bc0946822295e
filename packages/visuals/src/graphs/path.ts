import { clamp } from '@ruvo/protocol/values/clamp';
import type { Point } from './trace';

/** Points that lie this near to a straight line are left out of it. */
const STRAIGHT = 0.1;

/** Far outside of any screen. */
const FARTHEST = 1e5;

/** Numbers too large to reckon with end up somewhere: a phone breaks off over a path that holds "NaN". */
const place = (value: number) => Math.round(clamp(value, -FARTHEST, FARTHEST) * 10) / 10 || 0;

const written = ({ x, y }: Point) => `${place(x)} ${place(y)}`;

/** The path through these points. */
export const pathOf = (points: Point[], close = false): string =>
  `M${simplified(points).map(written).join('L')}${close ? 'Z' : ''}`;

/** Leaves out what a straight line passes anyway: a finger that moves a graph must not wait for thousands of points. */
function simplified(points: Point[]): Point[] {
  const kept = points.slice(0, 1);
  let anchor = 0;
  // The directions in which a line from the anchor still passes all points since.
  let [least, most] = [Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY];
  let first = 0;
  let reached = 0;
  for (let i = 1; i < points.length; i++) {
    const [from, to] = [points[anchor]!, points[i]!];
    const distance = Math.hypot(to.x - from.x, to.y - from.y);
    const angle = Math.atan2(to.y - from.y, to.x - from.x);
    if (i === anchor + 1) [first, reached] = [angle, 0];
    const turn = halfTurn(angle - first);
    if (turn < least || turn > most || distance < reached) {
      anchor = i - 1;
      kept.push(points[anchor]!);
      [least, most] = [Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY];
      i -= 1;
      continue;
    }
    reached = distance;
    const play = distance > STRAIGHT ? Math.asin(STRAIGHT / distance) : Math.PI;
    least = Math.max(least, turn - play);
    most = Math.min(most, turn + play);
  }
  if (points.length > 1) kept.push(points.at(-1)!);
  return kept;
}

/** The same turn between half a turn left and half a turn right. */
const halfTurn = (angle: number) => angle - 2 * Math.PI * Math.round(angle / (2 * Math.PI));
