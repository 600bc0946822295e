import type { Point } from './trace';
import type { Size } from './view';

/** The parts of a line that run through a picture of this size or just beside it. */
export function clip(line: Point[], { width, height }: Size): Point[][] {
  const parts: Point[][] = [];
  for (const [index, to] of line.entries()) {
    const from = line[index - 1];
    const seen = from && seenPart(from, to, width, height);
    if (!seen) continue;
    const [start, end] = seen;
    // A part that begins where the last one ended goes on.
    if (parts.at(-1)?.at(-1) === from && start === from) parts.at(-1)!.push(end);
    else parts.push([start, end]);
  }
  return parts;
}

/** Points of the screen beside the picture that count as seen, so that line ends stay out of sight. */
const BESIDE = 20;

/** The part of a straight line within the picture; ends that lie inside stay the same objects. */
function seenPart(from: Point, to: Point, width: number, height: number): [Point, Point] | null {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  let [enter, leave] = [0, 1];
  for (const [way, room] of [
    [-dx, from.x + BESIDE],
    [dx, width + BESIDE - from.x],
    [-dy, from.y + BESIDE],
    [dy, height + BESIDE - from.y],
  ] as const) {
    if (way === 0 && room < 0) return null;
    if (way < 0) enter = Math.max(enter, room / way);
    if (way > 0) leave = Math.min(leave, room / way);
  }
  if (enter > leave) return null;
  const at = (part: number): Point => ({ x: from.x + part * dx, y: from.y + part * dy });
  return [enter === 0 ? from : at(enter), leave === 1 ? to : at(leave)];
}
