import type { CardSpec, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { cardActions, walkNodes } from '@ruvo/protocol/live-cards/walk-nodes';

export type Picker = NodeOf<'compare'> | NodeOf<'choice'> | NodeOf<'calendar_slots'>;

/** The inputs in which one option is picked for an action. */
export function pickersOf({ body }: CardSpec): Picker[] {
  const found: Picker[] = [];
  walkNodes(body, (node) => {
    const picksOne =
      node.type === 'compare' || node.type === 'calendar_slots' || (node.type === 'choice' && !node.multi);
    if (picksOne && node.action) found.push(node);
  });
  return found;
}

/**
 * The actions that picking an option performs: they need no button. What must be held is never among them: there picking
 * only picks.
 */
export function tapActions(spec: CardSpec): ReadonlySet<string> {
  const held = cardActions(spec).flatMap(({ id, hold }) => (hold ? [id] : []));
  return new Set(pickersOf(spec).flatMap(({ action = '' }) => (held.includes(action) ? [] : [action])));
}
