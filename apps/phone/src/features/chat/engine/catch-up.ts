// Learns what the server knows of a chat: its history, and the run that goes on, which is then heard to its end.

import { isNotFound, transient } from '@ruvo/client/calls/errors';
import { pendingApprovalEvent } from '@ruvo/client/chats/chat-events';
import { followCursor, type SessionState } from '@ruvo/client/chats/chat-streams';
import { isActiveState, isRunning, originLabel, originOf, runIdOf } from '@ruvo/client/chats/session-rows';
import { hasDelegation } from '@ruvo/client/helper-teams/assign-runs';
import { applyEvent } from '@ruvo/client/transcript/apply-event';
import { assistantTurn } from '@ruvo/client/transcript/new-turns';
import { isAhead } from '@ruvo/client/transcript/read-history';
import { unheard } from '@ruvo/client/transcript/steering';
import { friendly } from '#/state/connection/friendly';
import type { ChatCore, Job, Step } from './chat-core';
import { type ChatState, idle, looking, outdated, RETRY_MS, replyOf } from './chat-state';
import { toldChanges } from './file-changes';
import { keepTurns } from './kept-turns';
import { following, notSent, notStopped } from './reply-steps';
import { endRun, listen, stopRun } from './run';
import { givenUp, isTakenBack, reloaded } from './stored-messages';

/** The chat's waiting messages wait no longer for the server's word. */
const PATIENCE_MS = 15_000;

type Failure = { error: unknown };

/** `known`: the run that the server has begun just now. A reply that is awaited is looked for. */
export async function catchUp(core: ChatCore, known?: string) {
  const { client, clock, delivery } = core.host;
  const { sessionId } = core.state;
  if (!sessionId) return core.finish(core.job, notSent);
  const { row } = core;
  const { seenRun } = core.state;
  // One that began and ended unheard may come into the history a little late.
  const isNews = seenRun !== null && runIdOf(row) !== seenRun;
  const job = core.begin((state) => looking(state, runIdOf(row)));
  const { edition, turns } = core.state;
  const { isSettled } = core;
  clock.after(PATIENCE_MS, () => endLook(core, job));

  const askedAt = clock.elapsed();
  const asked = core.inTime(() => client.sessionState(sessionId)).catch(() => null);
  const answer = client
    .history(sessionId, { changes: true, approvals: true })
    .catch((error: unknown): Failure => ({ error }));

  const run = await asked;
  const isEnding = (runId: string) => core.stoppedRuns.has(runId) || core.endedRuns.has(runId);
  const follow = (runId: string | null | undefined) => {
    if (!runId || isEnding(runId) || job.aborted) return;
    followRun(core, { sessionId, runId, run: run?.activeRunId === runId ? run : null });
  };
  const active = (run && activeRun(run)) ?? known;
  follow(active);

  const history = await answer;
  if (core.closed) return;
  // Another device may have deleted it while this phone slept.
  const isGone = 'error' in history && isNotFound(history.error) && core.state.turns.length > 0;
  if (isGone) void delivery.checkChat(sessionId);
  const later = clock.now() + RETRY_MS;
  const learn = (state: ChatState): ChatState => {
    if ('error' in history) return notLoaded(state, history.error, later);
    if (active && isEnding(active)) return outdated(state, later);
    if (state.edition !== edition) return outdated(state);
    if (isTakenBack(state, history)) return outdated(state, later);
    const settled = isSettled && state.turns === turns;
    const next = toldChanges(reloaded(state, history, run, settled), history.changes, askedAt);
    const isComplete = settled || !isAhead(next.turns, history.messages);
    return run && !isNews && isComplete ? next : outdated(next, later);
  };
  // The list of chats knows of a run, too, when the chat itself can't be asked.
  if (!run && !('error' in history) && isRunning(row)) follow(runIdOf(row));
  if (!run && replyOf(core.state.doing)?.stopping && !job.aborted) core.change(notStopped);
  endLook(core, job, learn);
  if (!('error' in history)) core.host.teams.open(sessionId, core.state.turns.some(hasDelegation));
  keepTurns(core);
  core.proceed();
}

/** Without a run that goes on, nobody will hear the reply that is awaited any more: what is known of it has to do. */
function endLook(core: ChatCore, job: Job, learn: Step = (state) => state) {
  const reply = replyOf(core.state.doing);
  if (job.aborted) core.change(learn);
  else if (reply)
    endRun(core, job, reply.stopping ? 'stopped' : 'lost', { learn: (state) => givenUp(learn(state)) });
  else core.finish(job, (state) => idle(learn(state)));
}

/** Tries again by itself when that may help. */
const notLoaded = (state: ChatState, error: unknown, later: number): ChatState => ({
  ...outdated(state, transient(error) ? later : Number.POSITIVE_INFINITY),
  loading: false,
  loadError: friendly(error),
});

const activeRun = ({ activeRunId, runState }: SessionState) =>
  (isActiveState(runState) && activeRunId) || null;

interface FoundRun {
  sessionId: string;
  runId: string;
  run: SessionState | null;
}

function followRun(core: ChatCore, { sessionId, runId, run }: FoundRun) {
  const now = core.host.clock.now();
  const asked = (run?.pendingApprovals ?? []).map(pendingApprovalEvent);
  const live = asked.reduce((turn, event) => applyEvent(turn, event, now), assistantTurn(now));
  const origin = run?.origin ? run : core.row;
  const device = originLabel(originOf(origin)) ?? 'another device';
  const job = core.begin((state) => following(state, { live, runId, device }, run));
  // Whatever an earlier run was given, nobody will hear what became of it.
  core.steer((list) => list.map((steer) => (steer.runId === runId ? steer : unheard(steer))));
  if (replyOf(core.state.doing)?.stopping) void stopRun(core, runId);
  const place = { sessionId, runId, after: followCursor(run, runId), known: run?.lastSeq };
  void listen(core, job, place);
  // The run may answer a message of which nobody knew whether it had arrived.
  core.proceed();
}
