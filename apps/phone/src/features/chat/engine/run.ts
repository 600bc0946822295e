// Hears a run to its end, however often its stream breaks off, and stops it.

import { type ChatEvent, eventRunId, isTerminalFor, pendingSteerOf } from '@ruvo/client/chats/chat-events';
import { abortableSleep } from '@ruvo/client/streams/abortable-sleep';
import { tell } from '@ruvo/client/tell';
import { restoreSteers, steersAfterTurn } from '@ruvo/client/transcript/steering';
import { recordOf } from '@ruvo/protocol/values/json-record';
import type { ChatCore, Job } from './chat-core';
import { type Ending, ended, heard, notStopped, runOf, stopping } from './chat-state';
import { keepTurns } from './kept-turns';

/** How long a run that was stopped may take to say so. */
const LAST_WORD_MS = 3000;
/** How long it may take to end. */
const STOP_LIMIT_MS = 10_000;
/** The record of the files that a run has changed may come a little after its end. */
const LATE_CHANGES_MS = 2500;

export function hear(core: ChatCore, job: Job, event: ChatEvent) {
  if (job.aborted) return;
  const known = runOf(core.state.doing)?.runId;
  const now = core.host.clock.now();
  core.stream((state) => heard(state, event, now));
  const run = runOf(core.state.doing);
  if (!run) return;
  if (run.stopping && run.runId && !known) void stopRun(core, run.runId);
  if (isTerminalFor(event, run.runId ?? '')) endRun(core, job, 'told', event);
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
  };
  try {
    await core.host.client.attach(sessionId, onEvent, { after, watchRun: runId, signal: job });
  } catch {
    // Refused: nothing more can be heard here.
  }
  endRun(core, job, 'lost');
}

/** Several may notice that a run is over; the first one ends it. */
export function endRun(core: ChatCore, job: Job, how: Ending, lastEvent?: ChatEvent) {
  const run = runOf(core.state.doing);
  const { sessionId } = core.state;
  if (job.aborted || !run || !sessionId) return;
  const { clock, delivery, outbox } = core.host;
  const tellsAll = lastEvent && recordOf(lastEvent.raw).code !== 'run_lost';
  void core.steers?.change((list) =>
    tellsAll ? steersAfterTurn(list, sessionId, pendingSteerOf(lastEvent)) : restoreSteers(list),
  );
  // What the run was in the way of needn't wait for its next attempt.
  if (core.state.waiting.length > 0) void outbox.wake();
  core.finish(job, (state) => ended(state, how, clock.now()));

  const turn = core.state.turns.find(({ id }) => id === run.live.id);
  if (turn) tell(core.onDone, turn);
  keepTurns(core);
  delivery.onSent();
  void refreshChanges(core);
  clock.after(LATE_CHANGES_MS, () => void refreshChanges(core));
}

export async function refreshChanges(core: ChatCore) {
  const { sessionId } = core.state;
  if (core.closed || !sessionId) return;
  const changes = await core.host.client.sessionChanges(sessionId);
  core.change((state) => ({ ...state, changes }));
}

export async function stopRun(core: ChatCore, runId: string) {
  const { job, host, stoppedRuns } = core;
  stoppedRuns.add(runId);
  host.clock.after(STOP_LIMIT_MS, () => stoppedRuns.delete(runId));
  const stopped = await core.inTime(() => host.client.stopRun(runId)).catch(() => null);
  if (job.aborted) return;
  if (!stopped) core.change(notStopped);
  // Nobody knows whether the server has heard it: the run goes on, and so does what shows of it.
  if (stopped === null) return core.change((state) => stopping(state, false));
  if (stopped && core.state.doing.is === 'following') return;
  if (stopped) await abortableSleep(LAST_WORD_MS, job, host.clock);
  endRun(core, job, 'stopped');
}
