import { isWithin } from './paths';

interface Node<Self> {
  path: string;
  children?: Self[];
}

/** Every path of the tree, each before those under it. */
export const allPaths = <N extends Node<N>>(tree: readonly N[]): string[] =>
  tree.flatMap(({ path, children = [] }) => [path, ...allPaths(children)]);

export function findNode<N extends Node<N>>(tree: readonly N[], path: string): N | null {
  if (!path) return null;
  for (const node of tree) {
    if (node.path === path) return node;
    const below = isWithin(path, node.path) ? findNode(node.children ?? [], path) : null;
    if (below) return below;
  }
  // The paths of children may not repeat their parent's.
  for (const { children = [] } of tree) {
    const below = findNode(children, path);
    if (below) return below;
  }
  return null;
}

/** The nodes for which the test holds, and those that lead to them. */
export const filterTree = <N extends Node<N>>(tree: readonly N[], test: (node: N) => boolean): N[] =>
  tree.flatMap((node) => {
    const children = filterTree(node.children ?? [], test);
    return children.length > 0 || test(node) ? [{ ...node, children }] : [];
  });
