// Finds the steps that an event speaks of without walking all of them: a long run makes thousands.

import type { ToolStep } from './turns';

interface StepIndex {
  /** Where the steps of each call stand. */
  calls: Map<string, number[]>;
  running: Set<number>;
}

const indexes = new WeakMap<ToolStep[], StepIndex>();

function indexOf(steps: ToolStep[]): StepIndex {
  const known = indexes.get(steps);
  if (known) return known;
  const index: StepIndex = { calls: new Map(), running: new Set() };
  steps.forEach((step, position) => {
    note(index, step, position);
  });
  indexes.set(steps, index);
  return index;
}

function note({ calls, running }: StepIndex, { callId, status }: ToolStep, position: number): void {
  if (status === 'running') running.add(position);
  else running.delete(position);
  if (!callId) return;
  const positions = calls.get(callId);
  if (!positions) calls.set(callId, [position]);
  else if (!positions.includes(position)) positions.push(position);
}

export const stepsOfCall = (steps: ToolStep[], callId: string): number[] =>
  indexOf(steps).calls.get(callId) ?? [];

export const runningSteps = (steps: ToolStep[]): number[] => [...indexOf(steps).running];

/** The list with these steps replaced. A step must keep its call id. */
export function putSteps(steps: ToolStep[], changed: Map<number, ToolStep>): ToolStep[] {
  const next = steps.slice();
  for (const [position, step] of changed) next[position] = step;
  return passIndex(steps, next, changed);
}

export const addSteps = (steps: ToolStep[], added: ToolStep[]): ToolStep[] =>
  passIndex(steps, steps.concat(added), new Map(added.map((step, at) => [steps.length + at, step])));

/**
 * Hands the index on to the new list with only the changes noted, so that it is built just once in a run. If somebody
 * still asks about the old list, that gets a fresh index.
 */
function passIndex(steps: ToolStep[], next: ToolStep[], changed: Map<number, ToolStep>): ToolStep[] {
  const index = indexOf(steps);
  for (const [position, step] of changed) note(index, step, position);
  indexes.delete(steps);
  indexes.set(next, index);
  return next;
}

/** Changes the running steps of a call; null when none runs or none changed. */
export function settleCall(
  steps: ToolStep[],
  callId: string,
  change: (step: ToolStep) => ToolStep,
): ToolStep[] | null {
  const changed = new Map<number, ToolStep>();
  for (const position of stepsOfCall(steps, callId)) {
    const step = steps[position];
    if (step?.status !== 'running') continue;
    const next = change(step);
    if (next !== step) changed.set(position, next);
  }
  return changed.size > 0 ? putSteps(steps, changed) : null;
}
