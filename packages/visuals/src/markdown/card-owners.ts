import { type EduLink, eduLink } from '@ruvo/protocol/learning/edu-link';
import { findEduLinks } from './edu-links';

export interface EduCard extends EduLink {
  label: string;
}

const CODE_SPAN = /`[^`\n]*`/g;

/**
 * Which blocks show which study cards, by their place in the list: each item has its card under the block that links to it
 * first. `shown` remembers the items, so that what goes on the same text leaves them out.
 */
export function cardOwners(
  blocks: readonly { type: string; raw: string }[],
  shown = new Set<string>(),
): Map<number, EduCard[]> {
  const owners = new Map<number, EduCard[]>();
  blocks.forEach(({ type, raw }, index) => {
    if (type === 'code' || type === 'space' || !raw.includes('(morvane-')) return;
    const cards = findEduLinks(raw.replace(CODE_SPAN, '')).flatMap(({ kind, id, label }) => {
      const item = eduLink(kind, id);
      if (shown.has(item)) return [];
      shown.add(item);
      return [{ kind, id, label: label.trim() || kind }];
    });
    if (cards.length > 0) owners.set(index, cards);
  });
  return owners;
}
