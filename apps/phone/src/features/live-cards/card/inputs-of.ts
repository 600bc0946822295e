/*
 * Lays the edits shown for this version over what the card brought, and looks for errors in the
 * merged values, but not before a press was kept back for them.
 */
import { mergeValues } from '@ruvo/protocol/live-cards/card-values';
import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { formErrors } from '@ruvo/protocol/live-cards/form-errors';
import { mayBeThousands } from '#/i18n/with-point';
import type { CardInputs } from './card-scope';
import { type CardWork, shownEdits } from './card-work';

export function inputsOf({ spec, version }: FoldedCard, work: CardWork): CardInputs {
  const edits = shownEdits(work, version);
  const values = mergeValues(spec, edits);
  return { values, edits, errors: work.showsErrors ? formErrors(spec, values, mayBeThousands) : new Map() };
}
