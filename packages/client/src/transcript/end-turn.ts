// How a turn ends: with its answer, with a failure, by a stop, or cut off.

import { closeApprovals } from './approval-answers';
import { emptyAnswer } from './new-turns';
import { sameOr } from './same-or';
import { describeTool } from './tool-descriptions';
import { isShown, markStopped, recoverBrowserSteps } from './tool-outcomes';
import type { StopCause, ToolStep, Turn, TurnStatus } from './turns';

/**
 * stopFields looks texts up by stop cause, so each cause must also be a key here.
 */
export const RUN_FAILED_TEXT = {
  node_offline: 'Your computer went offline.',
  instance_restarted: 'Ruvo restarted while working. Press Continue to pick up where it left off.',
  interrupted: 'Ruvo was interrupted before it could finish. Press Continue to pick up where it left off.',
  signed_out:
    'Ruvo stopped because you signed out. Nothing was lost. Press Continue to pick up where it left off.',
  app_quit:
    'Ruvo AI was closed while working. Nothing was lost. Press Continue to pick up where it left off.',
  app_restarted:
    'Ruvo AI was updated and restarted while working. Press Continue to pick up where it left off.',
  run_lost: 'Ruvo lost track of this run. Try again.',
  connection_lost: 'Ruvo didn’t answer. The connection closed before a reply came back.',
  agent_error: 'Something went wrong.',
} as const;

/**
 * `satisfies` rejects a misspelt cause but doesn't notice one left out. The set holds `unknown` so
 * that raw values can be tested without a cast.
 */
const STOP_CAUSES = new Set<unknown>(['signed_out', 'app_quit', 'app_restarted'] satisfies StopCause[]);

const isStopCause = (value: unknown): value is StopCause => STOP_CAUSES.has(value);

export const stopCauseOf = (value: unknown): StopCause | undefined =>
  isStopCause(value) ? value : undefined;

/** Whether the turn shows more than bookkeeping. */
export const hasVisibleWork = ({ approvals, steps }: Pick<Turn, 'approvals' | 'steps'>): boolean =>
  Boolean(approvals?.length) ||
  steps.some((step) => !describeTool(step.name, step.args, step.preview).quiet || isShown(step));

/**
 * Closes the steps that still run and leaves the others as they are. Their progress is dropped,
 * and an end time that is already known is kept.
 */
export const settle = (steps: ToolStep[], status: 'done' | 'failed', now: number): ToolStep[] =>
  recoverBrowserSteps(
    steps.map((step) => {
      if (step.status !== 'running') return step;
      const { progress, ...rest } = step;
      return { ...rest, status, endedAt: step.endedAt ?? now };
    }),
  );

/**
 * Only a stop counts as a cut here. A run broken off in another way has to call endTurn with `cut`
 * set.
 */
export const finish = (turn: Turn, status: Ending, now = Date.now()): Turn =>
  endTurn(turn, status, status === 'stopped', now);

type Ending = Exclude<TurnStatus, 'streaming'>;

/**
 * `cut` means that the run was broken off: steps that still ran, or failed just before, count as stopped, not failed.
 */
export function endTurn(turn: Turn, status: Ending, cut: boolean, now: number): Turn {
  // The first ending wins. A turn that has already ended comes back as the same object, so a late
  // second call can't change its status or end time.
  if (turn.status !== 'streaming') return turn;
  const { approvals, steps: open, endedAt = now } = turn;
  // This has to happen before settle, which turns running steps into failed ones. Afterwards
  // nothing would tell which of them were still running.
  const marked = cut
    ? open.map((step) => (step.status === 'running' ? { ...step, stopped: true as const } : step))
    : open;
  // Every ending except `done` closes the open steps as failed.
  const steps = settle(marked, status === 'done' ? 'done' : 'failed', now);
  return withoutLiveState({
    ...turn,
    approvals: approvals && closeApprovals(approvals),
    steps: cut ? markStopped(steps, now) : steps,
    status,
    endedAt,
  });
}

/** What only a run in progress has. */
export function withoutLiveState(turn: Turn): Turn {
  // Taking the fields out removes their keys altogether, rather than leaving them there as
  // undefined.
  const { thinkingLive, compacting, commentary, writing, ...rest } = turn;
  return rest;
}

/**
 * The status is checked here as well, because finish returns an ended turn unchanged and the error
 * would then be put on a turn that had ended properly.
 */
export const lostTurn = (turn: Turn, now = Date.now()): Turn =>
  turn.status === 'streaming'
    ? { ...finish(turn, 'error', now), error: RUN_FAILED_TEXT.connection_lost }
    : turn;

/** The server reports that the chat's last run was cut off. */
export function markInterrupted(turns: Turn[], reason?: unknown): Turn[] {
  const last = turns.at(-1);
  if (!last) return turns;
  const interruption = { status: 'error', notice: 'interrupted', ...stopFields(reason) } as const;
  // No answer had begun, so an empty one is added to carry the notice. The user's message stays
  // untouched.
  if (last.role === 'user') return [...turns, { ...emptyAnswer(), ...interruption }];
  // The history may already have marked the interruption, but never knows its cause.
  const marked = last.notice && (last.notice !== 'interrupted' || last.stopCause);
  // Turns with another notice or a known cause stay as they are, and so do resumed and streaming
  // ones. A plain `interrupted` notice passes, so that the cause can still be added.
  if (marked || last.resumed || last.status === 'streaming') return turns;
  const steps = settle(last.steps, 'failed', Date.now());
  return sameOr(turns, [...turns.slice(0, -1), { ...last, steps, ...interruption }]);
}

/**
 * An unknown reason gives an empty object instead of undefined fields, so spreading it doesn't
 * erase an error that the turn already has.
 */
export function stopFields(reason: unknown): Pick<Turn, 'stopCause' | 'error'> {
  return isStopCause(reason) ? { stopCause: reason, error: RUN_FAILED_TEXT[reason] } : {};
}
