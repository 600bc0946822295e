/** An object parsed from outside JSON: a member is of no type until somebody has looked. */
export type JsonRecord = Record<string, unknown>;

export const isRecord = (value: unknown): value is JsonRecord => typeof value === 'object' && value !== null;

/** The value when it is an object, else an empty one: for reading members that may not be there. */
export const recordOf = (value: unknown): JsonRecord => (isRecord(value) ? value : {});

export const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

/** The list when it is one, else an empty one. */
export const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
