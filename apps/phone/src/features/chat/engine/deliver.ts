// Sends a message that waits in the outbox, where it stays until the server has it, and hears the reply.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import type { ChatEvent } from '@ruvo/client/chats/chat-events';
import { waitRunsEnded } from '@ruvo/client/chats/chat-streams';
import { runActiveId } from '@ruvo/client/chats/run-active';
import { originOf } from '@ruvo/client/chats/session-rows';
import { abortableSleep } from '@ruvo/client/streams/abortable-sleep';
import { assistantTurn } from '@ruvo/client/transcript/new-turns';
import { DONE_WITH_PAGE } from '@ruvo/protocol/computers/done-with-page';
import { originName } from '#/features/chat/origin/origin-name';
import { trf } from '#/i18n/lookup';
import { sendOne } from '#/state/outbox/outbox-delivery';
import type { Opening, OutboxEntry, Outcome, Replaced } from '#/state/outbox/outbox-rules';
import { catchUp } from './catch-up';
import type { ChatCore, Job } from './chat-core';
import { type ChatState, changing, hindered, idle, outdated, replyOf, rewound } from './chat-state';
import { tellChoice } from './choices';
import { keepTurns } from './kept-turns';
import { messageTurn } from './message-turn';
import { accepted, notSent, sending } from './reply-steps';
import { refused } from './rewrite';
import { hear, listen } from './run';
import { isShown, placeOf } from './stored-messages';
import { watchBrowser } from './watch-browser';

/** After that the message is posted all the same. */
const STATE_LIMIT_MS = 10_000;
const STOPPED = 'You stopped Ruvo.';

export async function deliver(core: ChatCore, message: OutboxEntry) {
  const { client, clock, delivery, outbox } = core.host;
  const { typed } = core.state;
  const place = placeOf(core.state, message);
  const begin = (state: ChatState) => {
    // It may have waited for long: the files that its run changes are found by the time at which it went out.
    const turn = { ...messageTurn(message, client.deviceId), sentAt: clock.now() };
    return sending({ ...state, lastSent: message }, turn, assistantTurn(clock.now()));
  };
  // An earlier run may have read it, or it replaces another one: that is settled first.
  const isLater = message.steer?.unsure === true || message.replaces !== undefined;
  const job = core.begin(isLater ? changing : begin);
  let refusal: unknown;
  const isBusy = () => runActiveId(refusal) !== undefined;
  const isAlone = () => core.state.waiting.every(({ id }) => id === message.id);
  // Nobody has written that one: it waits until the run is over, or turns out to have begun with the same.
  const isWritten = typed === message.id && message.text !== DONE_WITH_PAGE;
  let isGivenBack = false;
  const goesBack = () => isBusy() && isWritten && isAlone() && core.screens > 0;
  const world = {
    ...delivery,
    async createSession(first: OutboxEntry) {
      const sessionId = await delivery.createSession(first);
      core.enter(sessionId);
      return sessionId;
    },
    openSession: (sessionId: string, opening: Opening) => tellChoice(core, sessionId, opening),
    async takeBack(sessionId: string, replaced: Replaced) {
      await delivery.takeBack(sessionId, replaced);
      const { id: stored = '', behind } = replaced;
      const turn = core.state.turns.find(({ storedId }) => storedId === stored);
      core.change((state) => rewound(state, turn?.id ?? '', stored, behind));
      keepTurns(core);
    },
    giveBack(entry: OutboxEntry, reason: unknown) {
      delivery.giveBack(entry, reason);
      core.change((state) => refused(outdated(state), reason));
    },
    chat(sessionId: string, entry: OutboxEntry) {
      if (isLater && !job.aborted) core.change(begin);
      return post(core, job, sessionId, entry).catch((error: unknown) => {
        refusal = error;
        throw error;
      });
    },
    outbox: {
      ...outbox,
      /** What was stopped waits for its writer, whatever it failed for. */
      release(id: string, outcome: Outcome) {
        // Another tab might send it before its writer has it back.
        isGivenBack = goesBack();
        if (isGivenBack) return outbox.release(id, { ...outcome, network: false });
        const isStopped = job.aborted || replyOf(core.state.doing)?.stopping;
        return outbox.release(id, isStopped ? { ...outcome, network: false, error: STOPPED } : outcome);
      },
    },
  };

  const claimed = await outbox.claim(message.id, place);
  const arrived = claimed !== null && (await sendOne(world, claimed));
  const { doing } = core.state;
  if (!arrived) {
    if (isGivenBack) giveBack(core, message);
    core.finish(job, (state) => idle(notSent(isBusy() ? outdated(state) : state)));
  } else if (!job.aborted && doing.is === 'sending') {
    // The server had it before: its reply is heard, or was given, elsewhere.
    if (isShown(core.state, claimed, client.deviceId)) core.finish(job, (state) => outdated(notSent(state)));
    else await catchUp(core);
  } else if (doing.is === 'changing') {
    // A run has read it: the history tells where.
    core.finish(job, (state) => outdated(idle(state)));
  }
}

/** Settles when the server has the message. The reply is heard from then on. */
async function post(core: ChatCore, job: Job, sessionId: string, message: OutboxEntry): Promise<void> {
  const { client, clock } = core.host;
  const stateOf = () => withTimeLimit(clock, STATE_LIMIT_MS, () => client.sessionState(sessionId));
  const activeRun = async () => (job.aborted ? null : (await stateOf()).activeRunId);
  const wait = (ms: number) => abortableSleep(ms, job, clock);
  await waitRunsEnded(activeRun, core.stoppedRuns, undefined, undefined, wait);

  return new Promise((resolve, reject) => {
    let noteStep = (_event: ChatEvent) => {};
    let taken = false;
    const readOn = () => void hearOn(core, job);
    const reply = core.host.delivery.post(sessionId, message, {
      signal: job,
      onAccepted() {
        taken = true;
        resolve();
        if (job.aborted) return;
        core.change(accepted);
        noteStep = watchBrowser(core, job, sessionId, message.text);
        // All screens may have left, and nothing keeps the chat open any longer.
        core.proceed();
      },
      onEvent(event) {
        noteStep(event);
        hear(core, job, event);
      },
    });
    reply.then(readOn, (error: unknown) => (taken ? readOn() : reject(error)));
  });
}

/** The reply broke off. Its run goes on, and can be heard on the chat's own stream. */
async function hearOn(core: ChatCore, job: Job) {
  const { doing, sessionId } = core.state;
  if (job.aborted || doing.is !== 'streaming' || !sessionId) return;
  const { runId, lastSeq } = doing;
  await (runId ? listen(core, job, { sessionId, runId, after: lastSeq }) : catchUp(core));
}

/** A run that began elsewhere is in the way. */
function giveBack(core: ChatCore, { id, text, files = [] }: OutboxEntry) {
  const { outbox, setPrefill } = core.host;
  setPrefill(core.state.sessionId, { text, files });
  void outbox.discard(id);
  const device = originName(originOf(core.row));
  const error = trf('Running on {device}. Your message is back in the box; send it when this finishes.', {
    device,
  });
  core.change((state) => hindered(state, error));
}
