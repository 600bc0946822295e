// Reads what the assistant hands over with a call. Members that a verb doesn't know are left alone.

import type { JsonRecord } from '@ruvo/protocol/values/json-record';

export function requiredText(args: JsonRecord, name: string): string {
  const value = args[name];
  if (typeof value !== 'string' || !value.trim()) throw new Error(`invalid: ${name} is required`);
  return value;
}

export const optionalText = (value: unknown): string | undefined =>
  typeof value === 'string' && value !== '' ? value : undefined;

/** Takes a date in words, or epoch milliseconds. */
export function optionalDate(value: unknown): Date | undefined {
  if (typeof value !== 'string' && typeof value !== 'number') return undefined;
  const date = new Date(value);
  if (Number.isNaN(date.getTime())) throw new Error('invalid: bad date');
  return date;
}

/** How many records are wanted. */
export const limitOf = (value: unknown, usual: number): number =>
  typeof value === 'number' && value >= 1 ? Math.floor(value) : usual;
