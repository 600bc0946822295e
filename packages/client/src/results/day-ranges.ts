import type { WeatherDay } from './weather';

/** The narrowest bar that can still be seen. */
const LEAST = 0.06;

/** Where each day's bar begins on a scale from the lowest to the highest of all days, and how long it is: both from 0 to 1. */
export function dayRanges(days: readonly WeatherDay[]): { start: number; length: number }[] {
  const lows = days.flatMap(({ lo = [] }) => lo);
  const highs = days.flatMap(({ hi = [] }) => hi);
  // Without any low, the days are told apart by their highs, and the other way round.
  const low = Math.min(...firstFilled(lows, highs, [0]));
  const high = Math.max(...firstFilled(highs, lows, [1]));
  const span = Math.max(1, high - low);
  return days.map(({ lo = low, hi = high }) => {
    const length = Math.max(LEAST, (hi - lo) / span);
    return { start: Math.min((lo - low) / span, 1 - length), length };
  });
}

const firstFilled = (...lists: number[][]) => lists.find(({ length }) => length > 0) ?? [];
