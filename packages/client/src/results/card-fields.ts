// Reads members of a result that the assistant's tools brought. What doesn't fit counts as absent.

import { isPlainRecord, isText, type JsonRecord, listOf } from '@ruvo/protocol/values/json-record';

/**
 * The value comes back unchanged or not at all: nothing is trimmed, and text in another type isn't
 * converted.
 */
const textMatching = (pattern: RegExp) => (value: unknown) =>
  typeof value === 'string' && pattern.test(value) ? value : undefined;

export const textIn = (value: unknown) => (isText(value) ? value : undefined);
export const linkIn = textMatching(/^https?:\/\//i);
export const colorIn = textMatching(/^#[\da-f]{6}$/i);

/**
 * `Number.isFinite` converts nothing, so '120', NaN and Infinity are all refused.
 */
export const isNumber = (value: unknown): value is number => Number.isFinite(value);
export const numberIn = (value: unknown) => (isNumber(value) ? value : undefined);

export const recordsIn = (value: unknown): JsonRecord[] => listOf(value).filter(isPlainRecord);

/**
 * Gives back the listed word, not `value`, which is what narrows the type without a cast.
 */
export const oneOf = <const T extends string>(values: readonly T[], value: unknown): T | undefined =>
  values.find((one) => one === value);
