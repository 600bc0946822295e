/** An object parsed from outside JSON: a member is of no type until somebody has looked. */
export type JsonRecord = Record<string, unknown>;

/** An object or a list. */
export const isRecord = (value: unknown): value is JsonRecord => typeof value === 'object' && value !== null;

/** An object, but no list. */
export const isPlainRecord = (value: unknown): value is JsonRecord =>
  isRecord(value) && !Array.isArray(value);

/** The value when it is an object, else an empty one: for reading members that may not be there. */
export const recordOf = (value: unknown): JsonRecord => (isPlainRecord(value) ? value : {});

/** The list when it is one, else an empty one. */
export const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

export const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

/** The text when it is one, else an empty one. */
export const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');

/** Any value as text: nothing is an empty one, an object its JSON. */
export const printed = (value: unknown): string =>
  isRecord(value) ? JSON.stringify(value) : String(value ?? '');
