import type { Column, DaySegment } from '@ruvo/client/time/day-layout';
import type { PlacedEvent } from '@ruvo/client/time/lay-out-events';
import { GUTTER, yOf } from './grid-drags';

const LEAST_HEIGHT = 18;
const HOURS = Array.from({ length: 24 }, (_, hour) => hour);

export const heightOf = (minutes: number) => Math.max(LEAST_HEIGHT, yOf(minutes) - 2);

/** Where a piece of an event stands on the grid. */
export function placeOf(
  { startMin, endMin }: DaySegment<PlacedEvent>,
  { col, cols, span }: Column,
  { dayIndex, colW }: { dayIndex: number; colW: number },
) {
  return {
    top: yOf(startMin),
    height: heightOf(endMin - startMin),
    left: GUTTER + dayIndex * colW + (col / cols) * colW + 1,
    width: (span / cols) * colW - 3,
  };
}

/** The part of the grid that is in sight, in points. Its height is 0 until it is known. */
export interface InSight {
  top: number;
  height: number;
}

/** The hour nearest to the one that is wanted, of those in sight at which nothing stands. `taken` are minutes of the day. */
export const freeHour = (wanted: number, { top, height }: InSight, taken: readonly number[]) =>
  HOURS.filter((hour) => height === 0 || (yOf(60 * hour) >= top && yOf(60 * (hour + 1)) <= top + height))
    .filter((hour) => !taken.some((minute) => minute > 60 * hour - 30 && minute < 60 * (hour + 1)))
    .sort((a, b) => Math.abs(a - wanted) - Math.abs(b - wanted))[0];
