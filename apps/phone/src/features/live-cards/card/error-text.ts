/*
 * Turns an error code into the words shown at an input. Just min and max name a number, so the
 * field is looked up for these alone; without a field or a bound the number is left blank.
 */
import type { CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import type { FormError } from '@ruvo/protocol/live-cards/form-errors';
import { fieldBounds } from '@ruvo/protocol/live-cards/number-fields';
import { cardFields } from '@ruvo/protocol/live-cards/walk-nodes';
import { lt } from '#/i18n/live-texts';
import { tr } from '#/i18n/lookup';

/** What is wrong with an input, for its reader. */
export function errorText(error: FormError, spec: CardSpec, inputId: string): string {
  if (error === 'unclear') return tr('Write an amount like 1500 or 12.50.');
  if (error !== 'min' && error !== 'max') return lt(error);
  const field = cardFields(spec).find(({ id }) => id === inputId);
  return lt(error, { n: (field && fieldBounds(field)[error]) ?? '' });
}
