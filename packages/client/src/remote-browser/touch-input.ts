// What a finger on the picture of a page does in the page.

import type { BrowserInput, FramePoint } from '@ruvo/protocol/computers/remote-browser';

/** A touch that moves no further is a tap. */
export const TAP_SLOP = 8;
/** While a finger moves, the page is told so often at most. */
export const SCROLL_EVERY_MS = 90;

interface Point {
  x: number;
  y: number;
}

/** The picture as it is shown, in points. */
interface Box {
  width: number;
  height: number;
}

/** The picture as it was taken, in pixels. */
interface FrameSize {
  w: number;
  h: number;
}

const tenth = (value: number, max: number) => Math.round(Math.min(max, Math.max(0, value)) * 10) / 10;

/** Null before the picture has been measured. */
export function scaleToFrame(
  { offsetX, offsetY }: { offsetX: number; offsetY: number },
  { width, height }: Box,
  { w, h }: FrameSize,
): FramePoint | null {
  if (width <= 0 || height <= 0) return null;
  return { x: tenth((offsetX / width) * w, w), y: tenth((offsetY / height) * h, h), w, h };
}

export const classifyGesture = (dx: number, dy: number) =>
  Math.hypot(dx, dy) <= TAP_SLOP ? 'tap' : 'scroll';

const at = ({ x, y }: Point, box: Box, frame: FrameSize) =>
  scaleToFrame({ offsetX: x, offsetY: y }, box, frame);

export function tapInput(tab: string, point: Point, box: Box, frame: FrameSize): BrowserInput | null {
  const place = at(point, box, frame);
  return place && { tab, type: 'click', ...place, button: 'left' };
}

/** `start` is where the finger came down. Null when the page would stay where it is. */
export function scrollInput(
  tab: string,
  start: Point,
  box: Box,
  frame: FrameSize,
  move: { dx: number; dy: number },
): BrowserInput | null {
  const place = at(start, box, frame);
  const dx = pixels(move.dx, frame.w / box.width);
  const dy = pixels(move.dy, frame.h / box.height);
  return place && (dx || dy) ? { tab, type: 'scroll', ...place, dx, dy } : null;
}

// The page moves against the finger. "|| 0" also turns -0 into 0.
const pixels = (points: number, scale: number) => Math.round(-points * scale) || 0;
