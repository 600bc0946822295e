// Follows a curve: its pieces end where it has no value and where it jumps.

export interface Point {
  x: number;
  y: number;
}

/** A point of the curve, in points of the screen. */
export type Curve = (t: number) => Point;

const isFinitePoint = ({ x, y }: Point) => Number.isFinite(x) && Number.isFinite(y);
const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);

/** How often an end or a jump is looked at more closely: each time halves the doubt. */
const LOOKS = 16;
/** Neighbours nearer than this, in points of the screen, need no closer look. */
const NEAR = 12;

/** The curve from `from` to `to` in pieces, each without a gap. */
export function trace(curve: Curve, from: number, to: number, steps: number): Point[][] {
  const pieces: Point[][] = [];
  let piece: Point[] = [];
  const end = () => {
    if (piece.length > 0) pieces.push(piece);
    piece = [];
  };
  let before = from;
  let last = curve(from);
  if (isFinitePoint(last)) piece.push(last);
  for (let i = 1; i <= steps; i++) {
    const t = from + ((to - from) * i) / steps;
    const point = curve(t);
    const wasFinite = isFinitePoint(last);
    if (isFinitePoint(point)) {
      if (!wasFinite) piece.push(edge(curve, t, before));
      else if (distance(last, point) > NEAR && jumps(curve, before, t)) end();
      piece.push(point);
    } else if (wasFinite) {
      piece.push(edge(curve, before, t));
      end();
    }
    before = t;
    last = point;
  }
  end();
  return pieces;
}

/** The last point with a value on the way from `inside`, which has one, to `outside`, which has none. */
function edge(curve: Curve, inside: number, outside: number): Point {
  let near = inside;
  let far = outside;
  for (let look = 0; look < LOOKS; look++) {
    const middle = (near + far) / 2;
    if (isFinitePoint(curve(middle))) near = middle;
    else far = middle;
  }
  return curve(near);
}

/** Between two points of a curve without a gap the way gets shorter the closer one looks. */
function jumps(curve: Curve, from: number, to: number): boolean {
  let [a, b] = [from, to];
  let [start, end] = [curve(a), curve(b)];
  const first = distance(start, end);
  for (let look = 0; look < LOOKS; look++) {
    const t = (a + b) / 2;
    const middle = curve(t);
    if (!isFinitePoint(middle)) return true;
    if (distance(start, middle) > distance(middle, end)) [b, end] = [t, middle];
    else [a, start] = [t, middle];
  }
  return distance(start, end) > first / 4;
}
