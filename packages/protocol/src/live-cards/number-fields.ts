// The fields of a form that hold a number, often still as the text that somebody typed.

import type { FormField } from './card-spec';
import type { FieldKind } from './ui-words';

const NUMBER_KINDS: readonly FieldKind[] = ['number', 'slider', 'stepper', 'rating'];

export const holdsNumber = ({ kind }: FormField) => NUMBER_KINDS.includes(kind);

const DECIMAL = /^[+-]?(?:\d+(?:\.\d*)?|\.\d+)(?:e[+-]?\d+)?$/i;

/** The finite number that a value is or spells in decimal; null for anything else. */
export function numberIn(value: unknown): number | null {
  const isSpelled = typeof value === 'string' && DECIMAL.test(value.trim());
  const number = isSpelled ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : null;
}

const boundIn = (value: unknown) => (Number.isFinite(value) ? (value as number) : undefined);

/** The lowest and the highest number that the field takes. */
export function fieldBounds({ kind, min, max }: FormField): { min?: number; max?: number } {
  return kind === 'rating' ? { min: 1, max: boundIn(max) ?? 5 } : { min: boundIn(min), max: boundIn(max) };
}
