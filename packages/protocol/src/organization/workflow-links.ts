/**
 * Looks at the links between steps in passes: ids, trigger, targets, then a depth-first search
 * from the first step. The search fills `reached`, which the last pass reads, so it has to run
 * before it. Problems are gathered rather than thrown, and an empty list means that the links are
 * sound.
 */
interface Linked {
  id: string;
  type: string;
  next: string[];
}

/** All that is wrong with how the steps of a workflow lead to each other. */
export function checkLinks(steps: readonly Linked[]): string[] {
  const byId = new Map<string, Linked>();
  const problems: string[] = [];
  for (const step of steps) {
    if (byId.has(step.id)) problems.push(`duplicate node id ${step.id}`);
    byId.set(step.id, step);
  }

  const [first] = steps;
  if (first?.type !== 'trigger' || steps.filter(({ type }) => type === 'trigger').length !== 1) {
    problems.push('a graph starts with exactly one trigger node');
  }

  for (const { id, next } of steps) {
    for (const to of next) {
      const target = byId.get(to);
      if (!target) problems.push(`${id} → unknown node ${to}`);
      else if (target.type === 'trigger') problems.push(`${id} → trigger ${to}`);
    }
  }

  const reached = new Set<string>();
  /** On the way from the trigger to where the search stands. */
  const open = new Set<string>();
  // `open` is asked before `reached`: a step on the current path is in both, and only the first
  // answer tells a cycle from two paths that meet.
  function leadsBack(id: string): boolean {
    if (open.has(id)) return true;
    const step = byId.get(id);
    if (!step || reached.has(id)) return false;
    reached.add(id);
    open.add(id);
    const isCycle = step.next.some(leadsBack);
    open.delete(id);
    return isCycle;
  }
  if (first && leadsBack(first.id)) problems.push('the graph has a cycle');

  const left = steps.filter(({ id }) => !reached.has(id));
  return [...problems, ...left.map(({ id }) => `${id} is not reachable from the trigger`)];
}
