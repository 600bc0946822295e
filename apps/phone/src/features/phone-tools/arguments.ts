// Reads what the assistant hands over with a call. Members that a verb doesn't know are left alone.

import type { JsonRecord } from '@ruvo/protocol/values/json-record';

export function requiredText(args: JsonRecord, name: string): string {
  const value = args[name];
  if (typeof value !== 'string' || !value.trim()) throw new Error(`invalid: ${name} is required`);
  return value;
}

export const optionalText = (value: unknown): string | undefined =>
  typeof value === 'string' && value !== '' ? value : undefined;

const DAY = /^\d{4}-\d\d-\d\d$/;

/** Takes a date in words, or epoch milliseconds. */
export function optionalDate(value: unknown): Date | undefined {
  if (typeof value !== 'string' && typeof value !== 'number') return undefined;
  // A day alone would begin when it does in Greenwich, which may be the day before.
  const date = new Date(typeof value === 'string' && DAY.test(value) ? `${value}T00:00` : value);
  if (Number.isNaN(date.getTime())) throw new Error('invalid: bad date');
  return date;
}

/** How many records are wanted. */
export const limitOf = (value: unknown, usual: number): number =>
  typeof value === 'number' && value >= 1 ? Math.floor(value) : usual;
