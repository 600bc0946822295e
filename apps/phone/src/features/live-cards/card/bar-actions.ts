import type { CardAction, CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import type { CardValues } from '@ruvo/protocol/live-cards/card-values';
import { segmentedFor } from '#/features/live-cards/inputs/segmented-for';
import { slotsAsChoice } from '#/features/live-cards/inputs/slots-as-choice';
import { type Picker, pickersOf, tapActions } from './tap-actions';

/**
 * The card's own actions that need a button under it. `unsent`: what was changed, and is with no press. `pressed`: the action
 * whose button was pressed, and shows that it waits.
 */
export function barActions(
  spec: CardSpec,
  values: CardValues,
  unsent: CardValues,
  pressed?: string,
): CardAction[] {
  if (spec.done) return [];
  const tapped = tapActions(spec);
  // A pick that was kept back goes on from a button, too: nobody would pick the same again.
  const stuck = pickersOf(spec).filter(
    (node) => unsent.has(node.id) || (values.get(node.id) != null && isSegmented(node)),
  );
  return (spec.actions ?? []).filter(
    ({ id }) => !tapped.has(id) || id === pressed || stuck.some(({ action }) => action === id),
  );
}

/** A segment that is chosen already can't be pressed to send it. */
const isSegmented = (node: Picker) =>
  node.type !== 'compare' && segmentedFor(node.type === 'choice' ? node : slotsAsChoice(node));
