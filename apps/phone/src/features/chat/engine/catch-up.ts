// Learns what the server knows of a chat: its history, and the run that goes on, which is then heard to its end.

import { pendingApprovalEvent } from '@ruvo/client/chats/chat-events';
import { followCursor, type SessionState } from '@ruvo/client/chats/chat-streams';
import { isRunActive, isRunning, originOf, runIdOf } from '@ruvo/client/chats/session-rows';
import { applyEvent } from '@ruvo/client/transcript/apply-event';
import { assistantTurn } from '@ruvo/client/transcript/new-turns';
import { heardAgain, unheard } from '@ruvo/client/transcript/steering';
import { originName } from '#/features/chat/origin/origin-name';
import type { ChatCore, Job, Step } from './chat-core';
import {
  idle,
  isPlaced,
  LATE_MS,
  late,
  looking,
  outdated,
  RETRY_MS,
  replyOf,
  unhindered,
} from './chat-state';
import { askConversation, conversationTold } from './conversation';
import { following, notSent, notStopped } from './reply-steps';
import { endRun, listen, stopRun } from './run';
import { givenUp, withGiven } from './stored-messages';

/** The chat's waiting messages wait no longer for the server's word. It counts all the same when it comes. */
const PATIENCE_MS = 15_000;

/** `known`: the run that the server has begun just now. A reply that is awaited is looked for. */
export async function catchUp(core: ChatCore, known?: string) {
  const { client, clock } = core.host;
  const { sessionId } = core.state;
  if (!sessionId) return core.finish(core.job, notSent);
  const { row } = core;
  const { seenRun, edition } = core.state;
  // One that began and ended unheard may come into the history a little late.
  const isNews = seenRun !== null && runIdOf(row) !== seenRun;
  const job = core.begin((state) => looking(state, runIdOf(row)));
  const asked = core.inTime(() => client.sessionState(sessionId)).catch(() => null);
  const conversation = askConversation(core, sessionId);
  /** When the next look comes, if it does so only because this one took too long. */
  let spareAt: number | null = null;
  clock.after(PATIENCE_MS, () => {
    if (job.aborted) return;
    const later = clock.now() + RETRY_MS;
    if (core.state.checkAt === null) spareAt = later;
    endLook(core, job, (state) => outdated(state, later));
  });

  const run = await asked;
  const isEnding = (runId: string) => core.stoppedRuns.has(runId) || core.endedRuns.has(runId);
  const follow = (runId: string | null | undefined) => {
    // The word may have come too late for this job. It counts if nothing else has begun.
    if (!runId || isEnding(runId) || core.job !== job || core.closed) return;
    followRun(core, { sessionId, runId, run: run?.activeRunId === runId ? run : null });
  };
  const active = (run && activeRun(run)) ?? known;
  // If an earlier look has shown more meanwhile, the run may be over, and all of its answer there.
  if (core.state.edition === edition || replyOf(core.state.doing)) follow(active);

  const alone = await conversation.alone(run);
  if (alone && !core.closed) {
    if (!replyOf(core.state.doing)) endLook(core, job, alone);
    else if (isPlaced(core.state.doing)) core.change(alone);
    core.proceed();
  }
  const { learn, failed } = await conversation.whole(run, !run || isNews);
  if (core.closed) return;
  // The list of chats knows of a run, too, when the chat itself can't be asked.
  if (!run && !failed && isRunning(core.row)) follow(runIdOf(core.row));
  const isUnstopped = !run && !job.aborted && replyOf(core.state.doing)?.stopping;
  endLook(core, job, (state) => {
    const isMissed = active != null && replyOf(state.doing)?.runId !== active;
    // The server speaks of a run that is over, or will be soon.
    if (isMissed && isEnding(active)) return outdated(state, clock.now() + RETRY_MS);
    const told = learn(run && !active && !job.aborted ? unhindered(state) : state);
    const next = isUnstopped ? notStopped(told) : told;
    // Something else had begun before the run could be followed.
    if (isMissed) return outdated(next);
    return next.checkAt === spareAt ? outdated(next, null) : next;
  });
  conversationTold(core, sessionId);
}

/** Without a run that goes on, nobody will hear the reply that is awaited any more: what is known of it has to do. */
function endLook(core: ChatCore, job: Job, learn: Step) {
  const reply = replyOf(core.state.doing);
  if (job.aborted) core.change(learn);
  else if (reply)
    endRun(core, job, reply.stopping ? 'stopped' : 'lost', { learn: (state) => givenUp(learn(state)) });
  else core.finish(job, (state) => idle(learn(state)));
}

const activeRun = ({ activeRunId, runState }: SessionState) => (isRunActive(runState) && activeRunId) || null;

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
  const device = originName(originOf(origin));
  const job = core.begin((state) => withGiven(following(state, { live, runId, device }, run)));
  // Whatever an earlier run was given, nobody will hear what became of it.
  core.steer((list) => list.map((steer) => (steer.runId === runId ? heardAgain(steer) : unheard(steer))));
  if (replyOf(core.state.doing)?.stopping) void stopRun(core, runId);
  const place = { sessionId, runId, after: followCursor(run, runId), known: run?.lastSeq };
  void listen(core, job, place);
  core.host.clock.after(LATE_MS, () => job.aborted || core.change(late));
  // The run may answer a message of which nobody knew whether it had arrived.
  core.proceed();
}
