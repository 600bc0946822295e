import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { validateCard } from '@ruvo/protocol/live-cards/validate-card';
import { memo } from 'react';
import { Boundary } from './Boundary';
import { CardView } from './CardView';
import { Fallback } from './Fallback';

const valid = new WeakMap<object, boolean>();

/** Each document is checked once, however often a list takes its card away and brings it back. */
function isValid(spec: object): boolean {
  const known = valid.get(spec) ?? validateCard(spec).length === 0;
  valid.set(spec, known);
  return known;
}

/** A card of the assistant's. One that can't be drawn says so, and takes nothing else with it. */
export const LiveCard = memo(({ card }: { card: FoldedCard }) => {
  const fallback = <Fallback spec={card.spec} />;
  if (!isValid(card.spec)) return fallback;
  return (
    <Boundary fallback={fallback}>
      <CardView card={card} />
    </Boundary>
  );
});
