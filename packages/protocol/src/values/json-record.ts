/** An object from outside JSON. Nothing is known about its members until they have been checked. */
export type JsonRecord = Record<string, unknown>;

/** An object or a list. */
export const isRecord = (value: unknown): value is JsonRecord => typeof value === 'object' && value !== null;

/** An object, but no list. */
export const isPlainRecord = (value: unknown): value is JsonRecord =>
  isRecord(value) && !Array.isArray(value);

/** The value when it is an object, else an empty one: for reading members that may not be there. */
export const recordOf = (value: unknown): JsonRecord => (isPlainRecord(value) ? value : {});

/** The value when it is a list, else an empty list. */
export const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

export const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

/** The value when it is a text, else an empty text. */
export const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');

/** The number that the value is, or that it says as text. */
export function numberOf(value: unknown): number | undefined {
  const number = isText(value) && value.trim() ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined;
}

/** Any value as text: empty for null and undefined, JSON for objects and lists. */
export const printed = (value: unknown): string =>
  isRecord(value) ? JSON.stringify(value) : String(value ?? '');

/** The value of a JSON text, or undefined when the text is no JSON. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
