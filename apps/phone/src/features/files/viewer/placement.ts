// Where a picture stands on screen. Every function also runs on the thread that draws.

export interface Size {
  width: number;
  height: number;
}

/** How far its middle is from the middle of the screen, and how much larger it is than when it was fitted. */
export interface Placement {
  scale: number;
  x: number;
  y: number;
}

export const FITTED: Placement = { scale: 1, x: 0, y: 0 };
export const MOST_SCALE = 4;

const between = (value: number, low: number, high: number) => {
  'worklet';
  return Math.min(Math.max(value, low), high);
};

/** The picture's size when all of it is in sight. */
export function fit(picture: Size, frame: Size): Size {
  const scale = Math.min(frame.width / picture.width, frame.height / picture.height);
  return { width: picture.width * scale, height: picture.height * scale };
}

/** Enlarged or made smaller about a point, which stays where it is. The point counts from the middle of the screen. */
export function zoomed(from: Placement, scale: number, at: { x: number; y: number }): Placement {
  'worklet';
  const growth = scale / from.scale;
  return { scale, x: at.x - growth * (at.x - from.x), y: at.y - growth * (at.y - from.y) };
}

/** Where it comes to rest: neither too large nor too small, and with no gap beside it that it could fill. */
export function settled({ scale, x, y }: Placement, picture: Size, screen: Size): Placement {
  'worklet';
  const kept = between(scale, 1, MOST_SCALE);
  const roomX = Math.max(0, (kept * picture.width - screen.width) / 2);
  const roomY = Math.max(0, (kept * picture.height - screen.height) / 2);
  return { scale: kept, x: between(x, -roomX, roomX), y: between(y, -roomY, roomY) };
}
