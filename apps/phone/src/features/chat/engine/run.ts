// Hears a run to its end, however often its stream breaks off, and stops it.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { type ChatEvent, eventRunId, isTerminalFor, pendingSteerOf } from '@ruvo/client/chats/chat-events';
import { abortableSleep } from '@ruvo/client/streams/abortable-sleep';
import { tell } from '@ruvo/client/tell';
import { steersAfterTurn, unheard } from '@ruvo/client/transcript/steering';
import { recordOf } from '@ruvo/protocol/values/json-record';
import type { ChatCore, Job, Step } from './chat-core';
import { replyOf } from './chat-state';
import { refreshChanges } from './file-changes';
import { keepTurns } from './kept-turns';
import { caughtUp, type Ending, ended, heard, notStopped, stopping } from './reply-steps';
import { endWait, waitAgain } from './steer';

/** How long a run that was stopped may take to say so. */
const LAST_WORD_MS = 3000;
/** How long it may take to end. */
const STOP_LIMIT_MS = 10_000;
/** How long it waits until what it was to be followed by is held. */
const HOLD_LIMIT_MS = 1000;
/** The record of the files that a run has changed may come a little after its end. */
const LATE_CHANGES_MS = 2500;

export function hear(core: ChatCore, job: Job, event: ChatEvent) {
  if (job.aborted) return;
  const known = replyOf(core.state.doing)?.runId;
  const now = core.host.clock.now();
  const step: Step = (state) => heard(state, event, now);
  // What helpers do changes no turn, however often they tell of it.
  if (core.host.teams.tap(core.state.sessionId, event)) return core.note(step);
  core.stream(step);
  const run = replyOf(core.state.doing);
  if (!run) return;
  if (run.stopping && run.runId && !known) void stopRun(core, run.runId);
  // It may answer a message of which nobody knew whether it had arrived.
  if (event.type === 'run.started') core.proceed();
  if (!isTerminalFor(event, run.runId ?? '')) return;
  // Nobody has told how that one ended: the history may.
  const isLost = recordOf(event.raw).code === 'run_lost';
  endRun(core, job, isLost ? 'lost' : 'told', { lastEvent: event });
}

interface Place {
  sessionId: string;
  runId: string;
  /** The number of the last event that was heard. */
  after: number;
  /** The chat's last event when its state was read, which holds the approvals that were open by then. */
  known?: number;
}

/** Hears the run on the chat's own stream, which outlives broken connections. */
export async function listen(core: ChatCore, job: Job, { sessionId, runId, after, known = 0 }: Place) {
  const isNews = ({ type, seq = Number.POSITIVE_INFINITY, raw }: ChatEvent) =>
    seq > known || (type !== 'approval.request' && eventRunId(raw) !== null);
  const onEvent = (event: ChatEvent) => {
    if (isNews(event)) hear(core, job, event);
    if (!job.aborted && (event.seq ?? 0) >= known) core.stream(caughtUp);
  };
  try {
    await core.host.client.attach(sessionId, onEvent, { after, watchRun: runId, signal: job });
  } catch {
    // Refused: nothing more can be heard here.
  }
  endRun(core, job, 'lost');
}

interface End {
  /** The run's own last event. */
  lastEvent?: ChatEvent;
  /** What was learned with it. */
  learn?: Step;
}

/** Several may notice that a run is over; the first one ends it. */
export function endRun(
  core: ChatCore,
  job: Job,
  how: Ending,
  { lastEvent, learn = (state) => state }: End = {},
) {
  const reply = replyOf(core.state.doing);
  if (job.aborted || !reply) return;
  const { clock, delivery, outbox } = core.host;
  if (how === 'told' && reply.runId) core.endedRuns.add(reply.runId);
  const unread = (lastEvent && pendingSteerOf(lastEvent)) ?? '';
  settleSteers(core, unread, how === 'told');
  const isStopped = reply.stopping || lastEvent?.type === 'run.cancelled';
  if (how !== 'lost') endWait(core, isStopped ? null : reply.runId);
  // What the run was in the way of needn't wait for its next attempt.
  if (core.state.waiting.length > 0) void outbox.wake();
  core.finish(job, (state) => learn(ended(state, how, clock.now(), unread)));

  const turn = core.state.turns.find(({ id }) => id === reply.live.id);
  if (turn) tell(core.onDone, turn);
  keepTurns(core);
  delivery.onSent();
  core.host.teams.refresh();
  void refreshChanges(core);
  clock.after(LATE_CHANGES_MS, () => void refreshChanges(core));
}

/** What the run was given and hasn't read waits to be sent. `isCertain`: the run itself has told what that is. */
function settleSteers(core: ChatCore, unread: string, isCertain: boolean) {
  const runId = replyOf(core.state.doing)?.runId;
  if (!runId) return;
  if (!isCertain) return core.steer((list) => list.map(unheard), runId);
  core.steer((list) => steersAfterTurn(list, list[0]?.sessionId ?? '', unread, runId));
}

export async function stopRun(core: ChatCore, runId: string) {
  const { job, host, stoppedRuns } = core;
  stoppedRuns.add(runId);
  host.clock.after(STOP_LIMIT_MS, () => stoppedRuns.delete(runId));
  // Another tab sends what still waits as soon as the run is over.
  await withTimeLimit(host.clock, HOLD_LIMIT_MS, host.outbox.refresh).catch(() => {});
  const isStopped = await core.inTime(() => host.client.stopRun(runId)).catch(() => false);
  if (!isStopped) waitAgain(core, runId);
  if (job.aborted) return;
  // The run goes on, for all that anybody knows, and so does what shows of it.
  if (!isStopped) return core.change((state) => stopping(notStopped(state), false));
  if (core.state.doing.is === 'following') return;
  await abortableSleep(LAST_WORD_MS, job, host.clock);
  endRun(core, job, 'stopped');
}
