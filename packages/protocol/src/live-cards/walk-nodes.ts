// The ways through a card's tree. Cards come from outside and are walked before anybody has found them valid: what should
// be a node and is none is passed over, and no nesting is too deep.

import { isPlainRecord, listOf } from '../values/json-record';
import type { CardAction, CardNode, CardSpec, FormField } from './card-spec';

/** The objects in what should be a list of them. */
export const entriesOf = <T extends object>(list: T[] | undefined) =>
  listOf(list).filter(isPlainRecord) as object[] as T[];

function boxesOf(node: CardNode): { children: CardNode[] }[] {
  switch (node.type) {
    case 'section':
      return [node];
    case 'tabs':
      return entriesOf(node.tabs);
    case 'accordion':
      return entriesOf(node.items);
    case 'columns':
      return entriesOf(node.columns);
    default:
      return [];
  }
}

/** The lists of nodes inside of a node. */
export const uiChildren = (node: CardNode): CardNode[][] =>
  boxesOf(node).map(({ children }) => listOf(children) as CardNode[]);

/** Visits every node, each before those inside of it. */
export function walkNodes(nodes: CardNode[], visit: (node: CardNode) => void): void {
  // The next one stands last. Nothing calls itself here, or a deep card would overflow the stack.
  const left = entriesOf(nodes).reverse();
  for (let node = left.pop(); node; node = left.pop()) {
    visit(node);
    for (const child of entriesOf(uiChildren(node).flat()).reverse()) left.push(child);
  }
}

/** What can be pressed: the buttons in the card's body, then the card's own. */
export function cardActions({ body, actions }: CardSpec): CardAction[] {
  const found: CardAction[][] = [];
  walkNodes(body, (node) => {
    if (node.type === 'buttons') found.push(entriesOf(node.actions));
  });
  return [...found, entriesOf(actions)].flat();
}

/** The fields of all the card's forms. */
export function cardFields({ body }: CardSpec): FormField[] {
  const found: FormField[][] = [];
  walkNodes(body, (node) => {
    if (node.type === 'form') found.push(entriesOf(node.fields));
  });
  return found.flat();
}
