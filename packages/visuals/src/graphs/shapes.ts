// Filled shapes of a graph.

import { clamp } from '@ruvo/protocol/values/clamp';
import { pathOf } from './path';
import type { Point } from './trace';

/** The region between a curve and the upper or lower edge of the picture. */
export function shadedRegion(pieces: Point[][], height: number, above: boolean): string | null {
  const edge = above ? -BESIDE : height + BESIDE;
  const regions = pieces.map((piece) => {
    const line = piece.map(({ x, y }) => ({ x, y: clamp(y, -BESIDE, height + BESIDE) }));
    return pathOf([{ x: line[0]!.x, y: edge }, ...line, { x: line.at(-1)!.x, y: edge }], true);
  });
  return regions.join('') || null;
}

const BESIDE = 20;

const HEAD = { length: 11, width: 9 };

/** A vector's arrow head, and where its shaft ends under it. */
export function arrow(from: Point, to: Point): { shaftEnd: Point; head: string } {
  const length = Math.hypot(to.x - from.x, to.y - from.y);
  const size = Math.min(1, length / HEAD.length);
  const [ux, uy] = length > 0 ? [(to.x - from.x) / length, (to.y - from.y) / length] : [1, 0];
  const back = HEAD.length * size;
  const side = (HEAD.width * size) / 2;
  const base = { x: to.x - ux * back, y: to.y - uy * back };
  const corners = [
    to,
    { x: base.x - uy * side, y: base.y + ux * side },
    { x: base.x + uy * side, y: base.y - ux * side },
  ];
  return { shaftEnd: base, head: pathOf(corners, true) };
}
