/** The part of the plane that a graph shows, each axis from low to high. */
export interface View {
  x: readonly [number, number];
  y: readonly [number, number];
}

export interface Size {
  width: number;
  height: number;
}

/** Beyond these a number has too few digits left to draw with. */
const NARROWEST = 1e-9;
const WIDEST = 1e12;

export const toWorld = ({ x, y }: View, width: number, height: number, sx: number, sy: number) => ({
  x: x[0] + (sx / width) * (x[1] - x[0]),
  y: y[1] - (sy / height) * (y[1] - y[0]),
});

/** The view after a finger has drawn it along. */
export function pan({ x, y }: View, dx: number, dy: number, width: number, height: number): View {
  const across = (dx / width) * (x[1] - x[0]);
  const up = (dy / height) * (y[1] - y[0]);
  return { x: [x[0] - across, x[1] - across], y: [y[0] + up, y[1] + up] };
}

/** The view after two fingers have spread by `scale`; what lies under (fx, fy) stays there. */
export function zoom(view: View, scale: number, fx: number, fy: number, width: number, height: number): View {
  const fixed = toWorld(view, width, height, fx, fy);
  const scaled = ([low, high]: readonly [number, number], around: number): [number, number] => [
    around - (around - low) / scale,
    around + (high - around) / scale,
  ];
  const next: View = { x: scaled(view.x, fixed.x), y: scaled(view.y, fixed.y) };
  return isDrawable(next) ? next : view;
}

const isDrawable = ({ x, y }: View) =>
  [x, y].every(([low, high]) => {
    const span = high - low;
    return span > NARROWEST * Math.max(1, Math.abs(low), Math.abs(high)) && span < WIDEST;
  });
