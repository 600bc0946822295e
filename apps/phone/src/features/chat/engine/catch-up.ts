// Learns what the server knows of a chat: its history, and the run that goes on, which is then heard to its end.

import { pendingApprovalEvent } from '@ruvo/client/chats/chat-events';
import { followCursor, type SessionState } from '@ruvo/client/chats/chat-streams';
import { isActiveState, isRunning, originLabel, originOf, runIdOf } from '@ruvo/client/chats/session-rows';
import { applyEvent } from '@ruvo/client/transcript/apply-event';
import { assistantTurn } from '@ruvo/client/transcript/new-turns';
import { friendly } from '#/state/connection/friendly';
import { isNetworkError } from '#/state/connection/online';
import { isNotFound, transient } from '#/state/outbox/outbox-delivery';
import type { ChatCore, Step } from './chat-core';
import {
  type ChatState,
  following,
  idle,
  looking,
  notStopped,
  outdated,
  RETRY_MS,
  reloaded,
} from './chat-state';
import { keepTurns } from './kept-turns';
import { listen, stopRun } from './run';
import { settleUnsure } from './steer';

/** The chat's waiting messages wait no longer for the server's word. */
const PATIENCE_MS = 15_000;

interface Look {
  /** Leaves what was being done. */
  from?: Step;
  /** The run that is found is to be stopped. */
  stop?: boolean;
}

export async function catchUp(core: ChatCore, { from = (state) => state, stop = false }: Look = {}) {
  const { client, clock, delivery } = core.host;
  const { sessionId } = core.state;
  if (!sessionId) return core.finish(core.job, from);
  const { row } = core;
  const listedRun = isRunning(row) ? runIdOf(row) : null;
  const job = core.begin((state) => looking(from(state), runIdOf(row)));
  const { edition, steers } = core.state;
  clock.after(PATIENCE_MS, () => core.finish(job, idle));

  const asked = core.inTime(() => client.sessionState(sessionId)).catch(() => null);
  const read = () => client.history(sessionId, { changes: true });
  // What a run has taken of the messages sent to it is certain only once it is over.
  const unsure = steers.filter((steer) => steer.unsure);
  const reading = unsure.length > 0 ? asked.then(read) : read();
  const answer = reading.catch((error: unknown) => ({ error }));

  const run = await asked;
  const runId = run ? activeRun(run) : listedRun;
  // A message that was stopped on its way says so itself.
  if (stop && !run && !runId && core.state.waiting.length === 0) core.change(notStopped);
  const isEnding = runId !== null && core.stoppedRuns.has(runId);
  if (runId && !isEnding && !job.aborted) follow(core, { sessionId, runId, run, stop });

  const history = await answer;
  if (core.closed) return;
  // Another device may have deleted it while this phone slept.
  const isGone = 'error' in history && isNotFound(history.error) && core.state.turns.length > 0;
  if (isGone) void delivery.checkChat(sessionId);
  const later = clock.now() + RETRY_MS;
  core.change((state) => {
    if ('error' in history) return notLoaded(state, history.error, later);
    if (isEnding) return outdated(state, later);
    if (state.edition !== edition) return outdated(state);
    const next = reloaded(state, history, run);
    return run ? next : outdated(next, later);
  });
  if (run && !runId && 'messages' in history) settleUnsure(core, unsure, history.messages);
  keepTurns(core);
  core.finish(job, idle);
  core.proceed();
}

/** Tries again by itself when that may help. */
const notLoaded = (state: ChatState, error: unknown, later: number): ChatState => ({
  ...outdated(state, transient(error) ? later : Number.POSITIVE_INFINITY),
  loading: false,
  loadError: isNetworkError(error)
    ? friendly(error)
    : (error instanceof Error && error.message) || "Couldn't load this chat.",
});

const activeRun = ({ activeRunId, runState }: SessionState) =>
  (isActiveState(runState) && activeRunId) || null;

interface FoundRun {
  sessionId: string;
  runId: string;
  run: SessionState | null;
  stop: boolean;
}

function follow(core: ChatCore, { sessionId, runId, run, stop }: FoundRun) {
  const now = core.host.clock.now();
  const asked = (run?.pendingApprovals ?? []).map(pendingApprovalEvent);
  const live = asked.reduce((turn, event) => applyEvent(turn, event, now), assistantTurn(now));
  const origin = run?.origin ? run : core.row;
  const device = originLabel(originOf(origin)) ?? 'another device';
  const job = core.begin((state) => following(state, { live, runId, device, stopping: stop }, run));
  if (stop) void stopRun(core, runId);
  const place = { sessionId, runId, after: followCursor(run, runId), known: run?.lastSeq };
  void listen(core, job, place);
}
