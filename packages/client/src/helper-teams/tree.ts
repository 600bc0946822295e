// All helpers of a chat as one tree below the assistant, for clients that show it so. What hasn't changed keeps its node.

import { helpersIn } from './change';
import { helperTitle } from './helper-title';
import { memberReport } from './member-report';
import { swarmMs } from './read-values';
import type { Swarm, SwarmMember, SwarmRun, SwarmWaitingOn } from './records';
import { currentStep, openQuestions, runStart, stepLabel } from './run-views';
import { isMemberActive, isSwarmRunActive } from './statuses';
import type { MemberKind } from './words';

/**
 * Neither this key nor EARLIER_KEY holds a colon, so they can't clash with a key from memberKey,
 * and parseMemberKey answers null for both.
 */
export const ROOT_KEY = 'root';
/** Gathers the runs that ended long ago. */
export const EARLIER_KEY = 'earlier';

/** A helper's key among those of all runs. */
export const memberKey = (runId: string, memberId: string) => `${runId}:${memberId}`;

export function parseMemberKey(key: string): { runId: string; memberId: string } | null {
  // Only the first colon divides, so a helper's id may hold more of them, but a run's id may not:
  // `r:a:b` gives run `r` and helper `a:b`.
  const colon = key.indexOf(':');
  // Below 1 covers both a missing colon (-1) and an empty run id (0); the second check catches an
  // empty helper id.
  if (colon < 1 || colon === key.length - 1) return null;
  return { runId: key.slice(0, colon), memberId: key.slice(colon + 1) };
}

/** What waits for the user. */
type Need = { runId: string; at: number } & (
  | { kind: 'approval'; requestId: string }
  | { kind: 'question'; messageId: number }
);

/**
 * Must stay plain data, because buildTree compares an old and a new node by their JSON. Anything
 * JSON leaves out would change unnoticed.
 */
export interface TreeNode {
  key: string;
  runId: string | null;
  memberId: string;
  kind: MemberKind | 'earlier';
  parentKey: string | null;
  depth: number;
  name: string;
  goal: string;
  status: string;
  activity: string | null;
  step: { label: string; target?: string } | null;
  waitingOn: SwarmWaitingOn | null;
  node: string | null;
  tier: string | null;
  sessionId: string | null;
  needs: Need[];
  /**
   * Holds the node's own needs too, followed by those of everything below it.
   */
  needsBelow: Need[];
  /**
   * Keys instead of nodes, so that a changed child doesn't by itself make its parent a new object.
   */
  children: string[];
  order: number;
  startedAt: number | null;
  finishedAt: number | null;
}

export interface HelperTree {
  root: TreeNode;
  nodes: ReadonlyMap<string, TreeNode>;
  size: number;
  active: number;
}

/** Oldest first, with the key of the helper that each belongs to. */
export function allNeeds({ runs }: Swarm): { key: string; need: Need }[] {
  // A question from the lead, or from an id the run doesn't know, belongs to the root. An ask
  // without a time counts as 0 and therefore sorts first.
  const needs = [...runs.values()].flatMap((run) => {
    const keyOf = (id: string | undefined) => {
      const member = run.members.get(id ?? '');
      return member && member.kind !== 'root' ? memberKey(run.id, member.id) : ROOT_KEY;
    };
    const approvals = run.approvals.map(({ request_id, member_id, at = 0 }) => ({
      key: run.members.has(member_id ?? '') ? memberKey(run.id, member_id ?? '') : ROOT_KEY,
      need: { kind: 'approval' as const, runId: run.id, requestId: request_id, at },
    }));
    const asked = openQuestions(run).map(({ id, from_id, created_at }) => ({
      key: keyOf(from_id),
      need: { kind: 'question' as const, runId: run.id, messageId: id, at: swarmMs(created_at) ?? 0 },
    }));
    return [...approvals, ...asked];
  });
  return needs.sort((a, b) => a.need.at - b.need.at);
}

/**
 * Stands in for an unknown time: such a run sorts behind the others and is not taken for one that
 * ended long ago.
 */
const LAST = Number.MAX_SAFE_INTEGER;

/**
 * Null while the run or one of its helpers is still active, so a run marked as done doesn't count
 * as ended before its helpers have.
 */
function runEnd(run: SwarmRun): number | null {
  const isActive =
    isSwarmRunActive(run.status) || helpersIn(run.members).some(({ status }) => isMemberActive(status));
  return isActive ? null : (run.finishedAt ?? run.updatedAt ?? runStart(run) ?? LAST);
}

interface TreeOptions {
  title?: (goal: string) => string;
  /** Formats a helper's report. */
  result?: (report: string) => string;
  /** Runs that ended before stand below "earlier". */
  foldBefore?: number;
  rootName?: string;
}

/** What a node says of itself; its place follows from the others. */
type NodeFields = Omit<TreeNode, 'parentKey' | 'depth' | 'children' | 'needsBelow'>;

/**
 * Sorts the runs, decides which fold, gives each helper a parent and then builds from the root
 * down. Nodes equal to those in `before` are reused, and if nothing differs `before` itself is
 * returned, so callers can detect a change with `===`.
 */
export function buildTree(
  state: Swarm,
  lead: { status: string; activity: string | null },
  before: HelperTree | null = null,
  { title = helperTitle, result, foldBefore, rootName = 'Ruvo' }: TreeOptions = {},
): HelperTree {
  // foldedRuns relies on this order, as it keeps the last run in sight. The id breaks ties, so the
  // order of children doesn't depend on that of the map.
  const runs = [...state.runs.values()].sort(
    (a, b) => (runStart(a) ?? LAST) - (runStart(b) ?? LAST) || a.id.localeCompare(b.id),
  );
  const folded = foldedRuns(runs, foldBefore);
  const leaves = untangled(runs.flatMap((run) => leavesOf(run, folded.has(run) ? EARLIER_KEY : ROOT_KEY)));
  const needs = allNeeds(state);
  const needsOf = (key: string) => needs.filter((one) => one.key === key).map(({ need }) => need);

  const helper = ({ key, member }: Leaf): NodeFields => {
    const isActive = isMemberActive(member.status);
    const found = currentStep(member);
    const step = found && stepLabel(found);
    // A helper that has ended shows no needs, even if its asks are still listed in the run.
    const own = isActive ? needsOf(key) : [];
    const isWaiting = own.length > 0 || /^(?:approval|answer)$/.test(member.waitingOn?.kind ?? '');
    return {
      key,
      runId: member.runId,
      memberId: member.id,
      kind: member.kind,
      name: title(member.goal) || member.goal || member.id,
      goal: member.goal,
      status: isActive && isWaiting ? 'waiting' : member.status,
      activity: step
        ? [step.label, step.target].filter(Boolean).join(' · ')
        : (!isActive && memberReport(member, result)) || null,
      step,
      waitingOn: isActive ? member.waitingOn : null,
      node: member.node,
      tier: member.tier,
      sessionId: member.sessionId,
      needs: own,
      order: member.order,
      startedAt: member.startedAt,
      finishedAt: member.finishedAt,
    };
  };

  const nodes = new Map<string, TreeNode>();
  // Children are added before their parent's node is made, since it gathers their needs. The
  // recursion ends only because untangled has already broken every loop of parents.
  const add = (fields: NodeFields, parentKey: string | null, depth: number): TreeNode => {
    const below = leaves.filter(({ parent }) => parent === fields.key).map(helper);
    if (fields.key === ROOT_KEY && leaves.some(({ parent }) => parent === EARLIER_KEY))
      below.unshift(earlier());
    const children = below.map((child) => add(child, fields.key, depth + 1));
    const node = {
      ...fields,
      parentKey,
      depth,
      needsBelow: [...fields.needs, ...children.flatMap(({ needsBelow }) => needsBelow)],
      children: children.map(({ key }) => key),
    };
    // Both sides are built here with their fields in the same order, so equal JSON means equal
    // content. Keeping the old object is what lets isSameTree compare by identity.
    const old = before?.nodes.get(node.key);
    const kept = old && JSON.stringify(old) === JSON.stringify(node) ? old : node;
    nodes.set(kept.key, kept);
    return kept;
  };
  // Takes the latest end among the folded runs: ends of 4000 and 5000 give 5000. The 0 keeps
  // Math.max from answering -Infinity, and a result of 0 becomes null.
  const earlier = () =>
    topNode(EARLIER_KEY, {
      status: 'done',
      finishedAt: Math.max(0, ...Array.from(folded, (run) => runEnd(run) ?? 0)) || null,
    });

  const asked = needsOf(ROOT_KEY);
  // Only an idle lead is shown as waiting; any other status of its own wins over open asks.
  const status = asked.length > 0 && lead.status === 'idle' ? 'waiting' : lead.status;
  const root = add(
    topNode(ROOT_KEY, { name: rootName, status, activity: lead.activity, needs: asked }),
    null,
    0,
  );
  const active = leaves.filter(({ member }) => isMemberActive(member.status)).length;
  const tree = { root, nodes, size: leaves.length, active };
  return before && isSameTree(before, tree) ? before : tree;
}

const isSameTree = (a: HelperTree, b: HelperTree) =>
  a.active === b.active &&
  a.nodes.size === b.nodes.size &&
  [...b.nodes.values()].every((node) => a.nodes.get(node.key) === node);

/** A node that is no helper. */
const topNode = (key: typeof ROOT_KEY | typeof EARLIER_KEY, fields: Partial<NodeFields>): NodeFields => ({
  key,
  runId: null,
  memberId: key,
  kind: key,
  name: '',
  goal: '',
  status: '',
  activity: null,
  step: null,
  waitingOn: null,
  node: null,
  tier: null,
  sessionId: null,
  needs: [],
  order: -1,
  startedAt: null,
  finishedAt: null,
  ...fields,
});

function foldedRuns(runs: SwarmRun[], before: number | undefined): Set<SwarmRun> {
  // Without a limit nothing folds. A run that is still active has no end and counts as LAST, and
  // one that ended exactly at the limit stays out as well.
  const folded = runs.filter((run) => before !== undefined && (runEnd(run) ?? LAST) < before);
  // Something stays in sight.
  if (folded.length === runs.length) folded.pop();
  return new Set(folded);
}

/** A helper with its place. */
interface Leaf {
  key: string;
  member: SwarmMember;
  /** Where its run hangs. */
  top: string;
  parent: string;
}

function leavesOf(run: SwarmRun, top: string): Leaf[] {
  const helpers = helpersIn(run.members).sort(
    (a, b) => a.order - b.order || (a.startedAt ?? 0) - (b.startedAt ?? 0) || a.id.localeCompare(b.id),
  );
  const ids = new Set(helpers.map(({ id }) => id));
  return helpers.map((member) => {
    const { id, parentId } = member;
    // A parent counts only if it is another helper of the same run; otherwise the helper hangs
    // from the top of its run.
    const hasParent = parentId !== null && parentId !== id && ids.has(parentId);
    return { key: memberKey(run.id, id), member, top, parent: hasParent ? memberKey(run.id, parentId) : top };
  });
}

/** Helpers that are each other's parents: the first of them hangs from the top. */
function untangled(leaves: Leaf[]): Leaf[] {
  // Climbs from each leaf until the parent is no leaf (the root or "earlier") or has been met
  // before. With x below y and y below x, x climbs to y and back to x, so x moves to its top. y
  // then climbs to x and out, and stays where it is. The changes are made in place, so later
  // leaves see loops that are already broken.
  const byKey = new Map(leaves.map((leaf) => [leaf.key, leaf]));
  for (const leaf of leaves) {
    const met = new Set([leaf.key]);
    let above = byKey.get(leaf.parent);
    while (above && !met.has(above.key)) {
      met.add(above.key);
      above = byKey.get(above.parent);
    }
    if (above) leaf.parent = leaf.top;
  }
  return leaves;
}
