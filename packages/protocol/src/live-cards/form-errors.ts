/*
 * Finds the inputs that keep a card from being pressed, with one error for each. The walk follows
 * the card and looks up values by id, so the order of the values doesn't matter. A field is first
 * coerced as for sending, then tested for being empty, and only then judged by its kind.
 */
import { textOf } from '../values/json-record';
import type { CardSpec, FormField } from './card-spec';
import { type CardValues, coerceValue, type IsUnclear, isTypedUnclear } from './card-values';
import { fieldBounds, holdsNumber, numberIn } from './number-fields';
import { UI_LIMITS } from './ui-limits';
import { entriesOf, walkNodes } from './walk-nodes';

export type FormError = 'required' | 'number' | 'unclear' | 'min' | 'max' | 'option' | 'tooLong';

/** What keeps a press back, by the inputs' ids, in the card's order. */
export function formErrors(
  { body }: CardSpec,
  values: CardValues,
  isUnclear: IsUnclear = () => false,
): Map<string, FormError> {
  const errors = new Map<string, FormError>();
  const note = (id: string, error: FormError | null) => {
    if (error) errors.set(id, error);
  };
  walkNodes(body, (node) => {
    if (node.type === 'calendar_slots' && !node.action) {
      // A slots node with an action of its own is exempt; one without needs a pick.
      note(node.id, values.get(node.id) == null ? 'required' : null);
    } else if (node.type === 'form') {
      for (const field of entriesOf(node.fields))
        note(field.id, errorIn(field, values.get(field.id), isUnclear));
    }
  });
  return errors;
}

const isEmpty = (value: unknown) =>
  value == null || value === '' || (Array.isArray(value) && value.length === 0);

/** Judges what would be sent: blanks don't fill a field. */
function errorIn(field: FormField, typed: unknown, isUnclear: IsUnclear): FormError | null {
  // The coerced value decides whether the field is empty, but the typed text is kept for the
  // unclear check, since a coerced number no longer shows how it was written.
  const value = coerceValue(field, typed);
  if (isEmpty(value)) return field.required && field.kind !== 'toggle' ? 'required' : null;
  if (holdsNumber(field)) {
    if (isTypedUnclear(field, typed, isUnclear)) return 'unclear';
    return numberError(field, numberIn(value));
  }
  const isOption = (id: unknown) => entriesOf(field.options).some((option) => option.id === id);
  switch (field.kind) {
    case 'select':
    case 'segmented':
      return isOption(value) ? null : 'option';
    case 'multiselect':
      return Array.isArray(value) && value.every(isOption) ? null : 'option';
    default: {
      const max = typeof field.maxLength === 'number' ? field.maxLength : UI_LIMITS.text;
      return textOf(value).length > max ? 'tooLong' : null;
    }
  }
}

function numberError(field: FormField, number: number | null): FormError | null {
  if (number === null) return 'number';
  // A missing bound falls back to the number itself, which it can't fail: with only a max of 3, 5
  // is not below 5 but is above 3, so the error is 'max'.
  const { min = number, max = number } = fieldBounds(field);
  if (number < min) return 'min';
  return number > max ? 'max' : null;
}
