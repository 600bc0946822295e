// Which page the assistant had before it when a turn began. What the page's fields are for, only a look at it tells.

import { browserAction, snapshotOf } from './browser-steps';
import { baseToolName } from './tool-descriptions';
import type { ToolStep, Turn } from './turns';

/** A turn's steps stay the same list until one of them changes. */
const known = new WeakMap<ToolStep[], ToolStep | undefined>();

function lastLook(steps: ToolStep[]): ToolStep | undefined {
  if (!known.has(steps)) known.set(steps, steps.findLast(isLook));
  return known.get(steps);
}

function isLook(step: ToolStep): boolean {
  const action = browserAction(baseToolName(step.name), step.args);
  return action !== null && snapshotOf(step, action) !== undefined;
}

/** The last look at a page before each turn that has steps, by the turn's id. */
export function looksBefore(turns: readonly Turn[]): Map<string, ToolStep> {
  const looks = new Map<string, ToolStep>();
  let last: ToolStep | undefined;
  for (const { id, steps } of turns) {
    if (last && steps.length > 0) looks.set(id, last);
    last = lastLook(steps) ?? last;
  }
  return looks;
}
