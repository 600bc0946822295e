import { clamp } from '@ruvo/protocol/values/clamp';
import { pan, type Size, type View, zoom } from '@ruvo/visuals/graphs/view';

/** What one or two fingers have done since they touched the graph. */
export interface Moved {
  dx: number;
  dy: number;
  scale: number;
  /** Between the two fingers. */
  fx: number;
  fy: number;
}

const LEAST_SCALE = 0.05;
const MOST_SCALE = 50;

/** The view that these fingers have made of the one they began with. */
export function gestureView(start: View, width: Size['width'], height: Size['height'], moved: Moved): View {
  const panned = pan(start, moved.dx, moved.dy, width, height);
  const scale = clamp(moved.scale || 1, LEAST_SCALE, MOST_SCALE);
  return scale === 1 ? panned : zoom(panned, scale, moved.fx, moved.fy, width, height);
}
