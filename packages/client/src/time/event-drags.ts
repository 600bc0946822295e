// What a finger on the calendar does to an event. Everything snaps to quarters of an hour.

import { clamp } from '@ruvo/protocol/values/clamp';
import { addDays, addMinutes, atMinutes, DAY_MIN, minutesOfDay } from './days';

export const SNAP_MIN = 15;
export const MIN_DURATION = 15;

export const snap = (value: number, step = SNAP_MIN) => Math.round(value / step) * step;

/** The minute of the day at a height on the grid. */
export const yToMinutes = (y: number, hourHeight: number, step = SNAP_MIN) =>
  clamp(snap((y / hourHeight) * 60, step), 0, DAY_MIN);

export function moveBy(start: number, end: number, deltaMinutes: number, deltaDays = 0, step = SNAP_MIN) {
  const moved = addMinutes(addDays(start, deltaDays), deltaMinutes);
  const snapped = atMinutes(moved, snap(minutesOfDay(moved), step));
  return { start: snapped, end: snapped + end - start };
}

/** The new end. */
export const resizeTo = (start: number, deltaMinutes: number, end: number, step = SNAP_MIN) =>
  Math.max(addMinutes(start, MIN_DURATION), addMinutes(end, snap(deltaMinutes, step)));

/** The minutes of a new event. A tap makes one of the default length. */
export function createRange(fromMin: number, toMin: number, defaultLength: number, step = SNAP_MIN) {
  const [low, high] = [Math.min(fromMin, toMin), Math.max(fromMin, toMin)];
  const drawn = { startMin: snap(low, step), endMin: snap(high, step) };
  if (high - low >= step && drawn.endMin - drawn.startMin >= step) return drawn;
  const start = Math.floor(low / step) * step;
  return {
    startMin: clamp(start, 0, DAY_MIN - step),
    endMin: clamp(start + defaultLength, step, DAY_MIN),
  };
}
