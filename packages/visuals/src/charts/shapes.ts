// The path texts of a chart's shapes.

/** Two decimals are finer than any screen. A phone breaks off over a path that holds "NaN". */
export const round = (value: number) => (Number.isFinite(value) ? Math.round(value * 100) / 100 + 0 : 0);

const command = (letter: string, ...numbers: number[]) => letter + numbers.map(round).join(' ');

const M = (x: number, y: number) => command('M', x, y);
const H = (x: number) => command('H', x);
const V = (y: number) => command('V', y);

type Direction = 'up' | 'down' | 'right' | 'left';

/** A rectangle with two round corners at the end to which it points. */
export function roundedBar(
  x: number,
  y: number,
  w: number,
  h: number,
  radius: number,
  direction: Direction,
): string {
  if (!(w > 0 && h > 0)) return '';
  const isUpright = direction === 'up' || direction === 'down';
  const r = Math.max(0, Math.min(radius, isUpright ? w / 2 : h / 2, isUpright ? h : w));
  const [x0, x1, y0, y1] = [x, x + w, y, y + h];
  const arc = (sweep: 0 | 1, toX: number, toY: number) => command('A', r, r, 0, 0, sweep, toX, toY);
  if (round(r) === 0) return `${M(x0, y0)}${H(x1)}${V(y1)}${H(x0)}Z`;
  if (direction === 'up') {
    return `${M(x0, y1)}${V(y0 + r)}${arc(1, x0 + r, y0)}${H(x1 - r)}${arc(1, x1, y0 + r)}${V(y1)}Z`;
  }
  if (direction === 'down') {
    return `${M(x0, y0)}${V(y1 - r)}${arc(0, x0 + r, y1)}${H(x1 - r)}${arc(0, x1, y1 - r)}${V(y0)}Z`;
  }
  if (direction === 'right') {
    return `${M(x0, y0)}${H(x1 - r)}${arc(1, x1, y0 + r)}${V(y1 - r)}${arc(1, x1 - r, y1)}${H(x0)}Z`;
  }
  return `${M(x1, y0)}${H(x0 + r)}${arc(0, x0, y0 + r)}${V(y1 - r)}${arc(0, x0 + r, y1)}${H(x1)}Z`;
}

const TURN = 2 * Math.PI;

/** The part of a ring between two angles, clockwise from twelve o'clock. */
export function arcPath(
  cx: number,
  cy: number,
  inner: number,
  outer: number,
  start: number,
  end: number,
): string {
  // One arc can't run round a whole circle.
  if (end - start >= TURN - 1e-6) {
    const middle = start + Math.PI;
    return arcPath(cx, cy, inner, outer, start, middle) + arcPath(cx, cy, inner, outer, middle, end);
  }
  const at = (radius: number, angle: number): [number, number] => [
    cx + radius * Math.sin(angle),
    cy - radius * Math.cos(angle),
  ];
  const isLarge = end - start > Math.PI ? 1 : 0;
  const rim = M(...at(outer, start)) + command('A', outer, outer, 0, isLarge, 1, ...at(outer, end));
  if (inner <= 0) return `${rim}${command('L', cx, cy)}Z`;
  return `${rim}${command('L', ...at(inner, end))}${command('A', inner, inner, 0, isLarge, 0, ...at(inner, start))}Z`;
}

/** The line through these points. */
export const linePath = (points: readonly { cx: number; cy: number }[]) =>
  points.map(({ cx, cy }, i) => command(i === 0 ? 'M' : 'L', cx, cy)).join('');
