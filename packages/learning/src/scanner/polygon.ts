export interface Point {
  x: number;
  y: number;
}

/** From the top left, clockwise. */
export type Quad = readonly [Point, Point, Point, Point];

/** Above zero when the way from `o` over `a` to `b` turns clockwise, on a picture whose y grows downwards. */
const cross = (o: Point, a: Point, b: Point) => (a.x - o.x) * (b.y - o.y) - (a.y - o.y) * (b.x - o.x);

function chain(points: readonly Point[]): Point[] {
  const result: Point[] = [];
  for (const point of points) {
    while (result.length > 1 && cross(result.at(-2)!, result.at(-1)!, point) <= 0) result.pop();
    result.push(point);
  }
  return result.slice(0, -1);
}

// Phones know no `toSorted`.
export function convexHull(points: readonly Point[]): Point[] {
  const sorted = [...points].sort((a, b) => a.x - b.x || a.y - b.y);
  return sorted.length < 3 ? sorted : [...chain(sorted), ...chain(sorted.toReversed())];
}

/** Each point with the two that follow it around. */
const corners = (points: readonly Point[]) =>
  points.map((point, place) => {
    const after = (steps: number) => points[(place + steps) % points.length]!;
    return [point, after(1), after(2)] as const;
  });

export const polygonArea = (points: readonly Point[]): number =>
  Math.abs(corners(points).reduce((sum, [a, b]) => sum + a.x * b.y - b.x * a.y, 0)) / 2;

export function isConvex(points: readonly Point[]): boolean {
  const turns = corners(points).map(([a, b, c]) => cross(a, b, c));
  return turns.every((turn) => turn >= 1e-9) || turns.every((turn) => turn <= -1e-9);
}

/** Leaves out the points that matter least. */
export function simplified(hull: readonly Point[], most: number): Point[] {
  const points = [...hull];
  while (points.length > most) {
    const areas = points.map((point, place) =>
      polygonArea([points.at(place - 1)!, point, points[(place + 1) % points.length]!]),
    );
    points.splice(areas.indexOf(Math.min(...areas)), 1);
  }
  return points;
}

/** The largest quadrilateral between points of a hull. */
export function largestQuad(hull: readonly Point[]): Quad | null {
  let best: Quad | null = null;
  let most = 0;
  for (const [i, a] of hull.entries()) {
    for (let j = i + 1; j < hull.length; j++) {
      for (let k = j + 1; k < hull.length; k++) {
        for (let l = k + 1; l < hull.length; l++) {
          const quad: Quad = [a, hull[j]!, hull[k]!, hull[l]!];
          const area = polygonArea(quad);
          if (area > most) [most, best] = [area, quad];
        }
      }
    }
  }
  return best;
}

/** Top left, top right, bottom right, bottom left. */
export function orderCorners(points: readonly Point[]): Quad {
  if (points.length !== 4) throw new Error(`orderCorners needs 4 points, got ${points.length}`);
  const mean = (name: 'x' | 'y') => points.reduce((sum, point) => sum + point[name], 0) / 4;
  const [middleX, middleY] = [mean('x'), mean('y')];
  const angle = ({ x, y }: Point) => Math.atan2(y - middleY, x - middleX);
  const around = [...points].sort((a, b) => angle(a) - angle(b));
  const sums = around.map(({ x, y }) => x + y);
  const first = sums.indexOf(Math.min(...sums));
  const at = (place: number) => ({ ...around[(first + place) % 4]! });
  return [at(0), at(1), at(2), at(3)];
}
