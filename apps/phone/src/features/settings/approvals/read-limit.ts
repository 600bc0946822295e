import { withPoint } from '#/i18n/with-point';

/** An amount that somebody typed on any keypad. Null when it could be read in two ways, or in none. */
export function readLimit(text: string): number | null {
  const typed = withPoint(text).trim().replaceAll(',', '.');
  if (typed === '') return 0;
  // Three digits after the point may just as well be thousands.
  if (!/^(?:\d+\.?|\d*\.\d+)$/.test(typed) || /[1-9]\d*\.\d{3}$/.test(typed)) return null;
  return Number(typed);
}
