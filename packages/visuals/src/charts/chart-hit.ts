import type { ChartModel } from './chart-model';

export interface ChartHit {
  /** The category, the slice, or the point's place in its series. */
  index: number;
  /** Only of a scatter chart. */
  series?: number;
}

const DOT_REACH = 18;
const RIM_REACH = 6;
/** The outer part of a pie's hole still belongs to the slices. */
const HOLE_PART = 0.8;

/** What lies under a finger. */
export function chartHit(model: ChartModel, x: number, y: number): ChartHit | null {
  const { type, pie, slices, dots, bands, horizontal, width, height } = model;
  if (type === 'pie') {
    if (!pie) return null;
    const [dx, dy] = [x - pie.cx, y - pie.cy];
    const distance = Math.hypot(dx, dy);
    if (distance < HOLE_PART * pie.r0 || distance > pie.r1 + RIM_REACH) return null;
    const angle = Math.atan2(dx, -dy);
    const turned = angle < 0 ? angle + 2 * Math.PI : angle;
    const slice = slices.find(({ a0, a1 }) => a0 <= turned && turned < a1);
    return slice ? { index: slice.index } : null;
  }
  if (type === 'scatter') {
    let nearest: ChartHit | null = null;
    let closest = DOT_REACH;
    for (const { cx, cy, index, series } of dots) {
      const distance = Math.hypot(cx - x, cy - y);
      if (distance > closest) continue;
      closest = distance;
      nearest = { index, series };
    }
    return nearest;
  }
  if (x < 0 || y < 0 || x > width || y > height) return null;
  const along = horizontal ? y : x;
  const band = bands.find(({ x0, x1 }) => x0 <= along && along < x1);
  return band ? { index: band.index } : null;
}
