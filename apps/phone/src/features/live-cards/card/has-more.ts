/*
 * Walks the card's nodes and asks of each kind that can be shortened whether its compact form
 * would leave entries out. Kinds without a case count as short.
 */
import type { CardNode, CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import { walkNodes } from '@ruvo/protocol/live-cards/walk-nodes';
import { COMPACT_COMMITS, clampItems } from '#/features/live-cards/nodes/clamp-items';

/** Whether the card leaves something out until somebody opens it. */
export function hasMore({ body }: CardSpec): boolean {
  let found = false;
  walkNodes(body, (node) => {
    // Once one is found, isLong isn't called for further nodes.
    found ||= isLong(node);
  });
  return found;
}

function isLong(node: CardNode): boolean {
  switch (node.type) {
    case 'keyvalue':
    case 'list':
    case 'timeline':
    case 'avatar_list':
      return clampItems<unknown>(node.items, true).rest > 0;
    case 'progress':
      return clampItems(node.steps, true).rest > 0;
    // Exactly COMPACT_COMMITS commits still fit.
    case 'commit_graph':
      return node.commits.length > COMPACT_COMMITS;
    default:
      return false;
  }
}
