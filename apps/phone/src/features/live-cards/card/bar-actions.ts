import type { CardAction, CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import type { CardValues } from '@ruvo/protocol/live-cards/card-values';
import { segmentedFor } from '#/features/live-cards/inputs/segmented-for';
import { slotsAsChoice } from '#/features/live-cards/inputs/slots-as-choice';
import { type Picker, pickersOf, tapActions } from './tap-actions';

/** The card's own actions that need a button under it. */
export function barActions(spec: CardSpec, values: CardValues): CardAction[] {
  if (spec.done) return [];
  const tapped = tapActions(spec);
  const stuck = pickersOf(spec).filter((node) => values.get(node.id) != null && isSegmented(node));
  return (spec.actions ?? []).filter(
    ({ id }) => !tapped.has(id) || stuck.some(({ action }) => action === id),
  );
}

/** A segment that is chosen already can't be pressed to send it. */
const isSegmented = (node: Picker) =>
  node.type !== 'compare' && segmentedFor(node.type === 'choice' ? node : slotsAsChoice(node));
