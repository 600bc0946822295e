import type { Column, DaySegment } from '@ruvo/client/time/day-layout';
import type { PlacedEvent } from '@ruvo/client/time/lay-out-events';
import { GUTTER, yOf } from './grid-drags';

const LEAST_HEIGHT = 18;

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
