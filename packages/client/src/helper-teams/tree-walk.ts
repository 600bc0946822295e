import type { SwarmAsk, SwarmRun } from './records';
import { type HelperTree, ROOT_KEY, type TreeNode } from './tree';

interface TreeRow {
  key: string;
  depth: number;
  hasChildren: boolean;
}

/** The rows in sight: nodes show what is below them only while they are open. */
export function flattenTree(tree: HelperTree, open: ReadonlySet<string>, start = ROOT_KEY): TreeRow[] {
  const node = tree.nodes.get(start);
  if (!node) return [];
  const row = { key: node.key, depth: node.depth, hasChildren: node.children.length > 0 };
  return [row, ...(open.has(start) ? node.children.flatMap((key) => flattenTree(tree, open, key)) : [])];
}

type KeyAnswer =
  { focus: string } | { exitUp: true } | { open: string } | { toggle: string } | Record<string, never>;

/** What a pressed key does; null for one that is none of the tree's. */
export function treeKey(
  rows: readonly TreeRow[],
  tree: HelperTree,
  focused: string,
  key: string,
  open: ReadonlySet<string>,
  isRtl = false,
): KeyAnswer | null {
  const at = rows.findIndex((row) => row.key === focused);
  const focus = (row: TreeRow | undefined): KeyAnswer => (row ? { focus: row.key } : {});
  if (at < 0) return rows[0] ? focus(rows[0]) : null;
  const hasChildren = rows[at]?.hasChildren ?? false;
  const isOpen = hasChildren && open.has(focused);
  switch (key) {
    case 'ArrowDown':
      return focus(rows[at + 1]);
    case 'ArrowUp':
      return at > 0 ? focus(rows[at - 1]) : { exitUp: true };
    case 'Home':
      return focus(rows[0]);
    case 'End':
      return focus(rows.at(-1));
    case 'Enter':
    case ' ':
      return { open: focused };
    case isRtl ? 'ArrowLeft' : 'ArrowRight':
      if (!hasChildren) return {};
      return isOpen ? focus(rows[at + 1] ?? rows[at]) : { toggle: focused };
    case isRtl ? 'ArrowRight' : 'ArrowLeft':
      if (isOpen) return { toggle: focused };
      return focus(rows.find((row) => row.key === tree.nodes.get(focused)?.parentKey));
    default:
      return null;
  }
}

/** From the top down to the node. */
export function treePath(tree: HelperTree, key: string): TreeNode[] {
  const path: TreeNode[] = [];
  let node = tree.nodes.get(key);
  while (node && !path.includes(node)) {
    path.unshift(node);
    node = tree.nodes.get(node.parentKey ?? '');
  }
  return path;
}

/** What must be open for everything that waits for the user to be in sight. */
export const needsPathKeys = (tree: HelperTree): Set<string> =>
  new Set(
    [...tree.nodes.values()]
      .filter(({ needs }) => needs.length > 0)
      .flatMap(({ key }) => treePath(tree, key).slice(0, -1))
      .map(({ key }) => key),
  );

/** A helper, and all that it began. */
export function subtreeIds({ members }: SwarmRun, id: string): Set<string> {
  const ids = new Set([id]);
  // What joins the set while it is gone through is looked at, too.
  for (const parent of ids)
    for (const member of members.values()) if (member.parentId === parent) ids.add(member.id);
  return ids;
}

export const inSubtree = (ids: ReadonlySet<string>, id: string, { member_id, path = [] }: SwarmAsk) =>
  ids.has(member_id ?? '') || path.some((station) => station.member_id === id);
