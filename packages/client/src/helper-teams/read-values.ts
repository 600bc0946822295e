// Reads what the helper-team service sends: numbers also as text, times in seconds or milliseconds.

import { isText } from '@ruvo/protocol/values/json-record';

export const str = (value: unknown): string | null => (isText(value) ? value : null);

export function num(value: unknown): number | null {
  const number = isText(value) && value.trim() ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : null;
}

/** Epoch milliseconds. */
export function swarmMs(value: unknown): number | null {
  const number = num(value);
  if (number !== null) return number < 1_000_000_000_000 ? Math.round(number * 1000) : number;
  const date = isText(value) ? Date.parse(value) : Number.NaN;
  return Number.isNaN(date) ? null : date;
}
