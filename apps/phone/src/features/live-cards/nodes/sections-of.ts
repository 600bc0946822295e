import type { CardNode } from '@ruvo/protocol/live-cards/card-spec';

export interface Section {
  title?: string | null;
  children: CardNode[];
}

/** What a container holds, in the order in which all of it is shown; null for any other node. */
export function sectionsOf(node: CardNode): Section[] | null {
  switch (node.type) {
    case 'section':
      return [node];
    case 'tabs':
      return node.tabs.map(({ label, children }) => ({ title: label, children }));
    case 'accordion':
      return node.items;
    case 'columns':
      return node.columns;
    default:
      return null;
  }
}
