import type { CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import { mergeValues } from '@ruvo/protocol/live-cards/card-values';
import { formErrors } from '@ruvo/protocol/live-cards/form-errors';
import type { CardInputs } from './card-scope';
import type { CardWork } from './card-work';

export function inputsOf(spec: CardSpec, { edits, showsErrors }: CardWork): CardInputs {
  const values = mergeValues(spec, edits);
  return { values, edits, errors: showsErrors ? formErrors(spec, values) : new Map() };
}
