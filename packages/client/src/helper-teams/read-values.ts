// Reads what the helper-team service sends: numbers also as text, times in seconds or milliseconds.

import { isText, numberOf } from '@ruvo/protocol/values/json-record';

export const str = (value: unknown): string | null => (isText(value) ? value : null);

export const num = (value: unknown): number | null => numberOf(value) ?? null;

/** Epoch milliseconds. */
export function swarmMs(value: unknown): number | null {
  const number = num(value);
  if (number !== null) return number < 1_000_000_000_000 ? Math.round(number * 1000) : number;
  const date = isText(value) ? Date.parse(value) : Number.NaN;
  return Number.isNaN(date) ? null : date;
}
