import { withPoint } from './with-point';

/** An amount that somebody typed on any keypad. Null when it could be read in two ways, or in none. */
export function readAmount(text: string): number | null {
  const typed = withPoint(text).trim().replaceAll(',', '.');
  // Three digits after the point may just as well be thousands.
  if (!/^(?:\d+\.?|\d*\.\d+)$/.test(typed) || /[1-9]\d*\.\d{3}$/.test(typed)) return null;
  return Number(typed);
}
