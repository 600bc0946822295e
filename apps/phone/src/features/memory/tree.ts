import { isWithin, lastPart } from './paths';

export interface Node<Self> {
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

/** What a node says, wherever it and those under it stand. */
const contentOf = (node: unknown) =>
  JSON.stringify(node, (key, value) => (key === 'path' || key === 'name' ? undefined : value));

/** Where another device has moved what was at that path; undefined when it is there still, or nobody can tell. */
export function movedTo<N extends Node<N>>(
  before: readonly N[],
  now: readonly N[],
  path: string,
): string | undefined {
  const moved = findNode(before, path);
  if (!moved || findNode(now, path)) return undefined;
  const known = new Set(allPaths(before));
  const places = allPaths(now).filter((place) => !known.has(place));
  const alike = places.filter((place) => contentOf(findNode(now, place)) === contentOf(moved));
  const sameName = places.findLast((place) => lastPart(place) === lastPart(path));
  return sameName ?? (alike.length === 1 ? alike[0] : undefined);
}
