import type { Column, DaySegment } from '@ruvo/client/time/day-layout';
import type { PlacedEvent } from '@ruvo/client/time/lay-out-events';
import { type Grid, xOf, yOf } from './grid-drags';

const LEAST_HEIGHT = 18;
const HOURS = Array.from({ length: 24 }, (_, hour) => hour);

export const heightOf = (minutes: number, scale: number) =>
  Math.max(LEAST_HEIGHT * scale, yOf(minutes, scale) - 2);

/** Where a piece of an event stands on the grid. */
export function placeOf(
  { startMin, endMin }: DaySegment<PlacedEvent>,
  { col, cols, span }: Column,
  dayIndex: number,
  grid: Grid,
) {
  return {
    top: yOf(startMin, grid.scale),
    height: heightOf(endMin - startMin, grid.scale),
    left: xOf(dayIndex + col / cols, grid) + 1,
    width: (span / cols) * grid.colW - 3,
  };
}

/** The minutes of the day that are in sight. */
export interface InSight {
  from: number;
  to: number;
}

/** The hour nearest to the one that is wanted, of those in sight at which nothing stands. `taken` are minutes of the day. */
export const freeHour = (wanted: number, { from, to }: InSight, taken: readonly number[]) =>
  HOURS.filter((hour) => 60 * hour >= from && 60 * (hour + 1) <= to)
    .filter((hour) => !taken.some((minute) => minute > 60 * hour - 30 && minute < 60 * (hour + 1)))
    .sort((a, b) => Math.abs(a - wanted) - Math.abs(b - wanted))[0];
