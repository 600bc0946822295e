import type { ToolStep, Turn } from '../transcript/turns';
import type { SwarmRun } from './records';
import { runStart } from './run-views';

/** A call that hands work to helpers. */
interface DelegationStep {
  id: string;
  callId?: string | null;
  startedAt?: number | null;
  /** The turn that it belongs to. */
  turn: string;
}

export const isDelegation = ({ name }: ToolStep) => name === 'delegate_task';
export const hasDelegation = ({ steps }: Turn) => steps.some(isDelegation);

export const delegationsOf = ({ id: turn, steps, startedAt }: Turn): DelegationStep[] =>
  steps
    .filter(isDelegation)
    .map((step) => ({ id: step.id, callId: step.callId, startedAt: step.startedAt ?? startedAt, turn }));

const WINDOW_MS = 120_000;

/**
 * Finds the step that began each run. Run ids by step ids. Runs that don't name their call go, oldest first, to the latest
 * turn that had delegated by then.
 */
export function assignRuns(
  steps: readonly DelegationStep[],
  runs: readonly SwarmRun[],
  windowMs = WINDOW_MS,
): Map<string, string> {
  const assigned = new Map<string, string>();
  const turns = new Set<string>();
  const assign = (step: DelegationStep, run: SwarmRun) => {
    assigned.set(step.id, run.id);
    turns.add(step.turn);
  };
  const left = runs.filter((run) => {
    const own = steps.find(({ id, callId }) => run.callId && callId === run.callId && !assigned.has(id));
    if (own) assign(own, run);
    return !own;
  });
  const begins = new Map(left.map((run) => [run, runStart(run) ?? Number.POSITIVE_INFINITY]));
  left.sort((a, b) => Number(begins.get(a)) - Number(begins.get(b)) || 0);
  for (const run of left) {
    const free = steps.filter(({ turn }) => !turns.has(turn));
    const latest = Number(begins.get(run)) + windowMs;
    const turn = free.findLast(({ startedAt }) => !startedAt || startedAt <= latest)?.turn;
    const step =
      free.find((one) => one.turn === turn && (!one.startedAt || one.startedAt <= latest)) ?? free[0];
    if (step) assign(step, run);
  }
  return assigned;
}
