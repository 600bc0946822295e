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

/** Whether anything is said in it: many that say nothing are alike. */
const hasWords = (content: string) => /"(?:summary|description)":"[^"]/.test(content);

/** Where another device may have moved what was at that path: places that are new, and alike by name or content. */
export function newPlaces<N extends Node<N>>(
  before: readonly N[],
  now: readonly N[],
  path: string,
): string[] {
  const moved = findNode(before, path);
  if (!moved || findNode(now, path)) return [];
  const known = new Set(allPaths(before));
  const isAlike = (place: string) =>
    lastPart(place) === lastPart(path) || contentOf(findNode(now, place)) === contentOf(moved);
  return allPaths(now).filter((place) => !known.has(place) && isAlike(place));
}

/** Where it surely is now; undefined when it is there still, or nobody can tell. */
export function movedTo<N extends Node<N>>(
  before: readonly N[],
  now: readonly N[],
  path: string,
): string | undefined {
  const content = contentOf(findNode(before, path));
  const [to, ...others] = newPlaces(before, now, path).filter(
    (place) =>
      contentOf(findNode(now, place)) === content &&
      (hasWords(content) || lastPart(place) === lastPart(path)),
  );
  return others.length === 0 ? to : undefined;
}
