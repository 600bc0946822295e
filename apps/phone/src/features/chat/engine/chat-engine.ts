// One chat, from its first load to the last event of its last run, for all the screens that show it. `chat-state` says
// what the chat is doing, `next-step` decides what comes next, and a file for each of these does it.

import { isRunning, runIdOf, runStateOf, type SessionRow } from '@ruvo/client/chats/session-rows';
import { newId } from '@ruvo/client/transcript/new-id';
import { unheard } from '@ruvo/client/transcript/steering';
import type { Turn } from '@ruvo/client/transcript/turns';
import { shallow } from 'zustand/vanilla/shallow';
import type { StudyPlace } from '#/features/chat/chat-slots';
import { tr } from '#/i18n/lookup';
import type { StoreState } from '#/state/account/account-store';
import { forSession } from '#/state/outbox/outbox-rules';
import { catchUp } from './catch-up';
import { chatActions } from './chat-actions';
import { ChatCore } from './chat-core';
import type { ChatHost } from './chat-host';
import { hindered, outdated, replyOf, unsentIn } from './chat-state';
import { choose } from './choices';
import { loadBeside } from './conversation';
import { deliver } from './deliver';
import { keepTurns, recallTurns } from './kept-turns';
import { nextStep } from './next-step';
import { notSent } from './reply-steps';
import { endWait, noteSteered } from './steer';
import { arrived, isSaidElsewhere, isSentTwice, outboxChanged, wasRead, withGiven } from './stored-messages';

/** How long the last event of a run may take when the list of chats knows already that it is over. */
const LATE_END_MS = 2000;
const SHORTEST_WAIT_MS = 250;

/** What a chat is known by until the server gives it an id. */
export const newChatId = () => newId('new');
export const isNewChat = (id: string) => id.startsWith('new-');

export type ChatEngine = ReturnType<typeof createChatEngine>;

export function createChatEngine(host: ChatHost, id: string, place?: StudyPlace) {
  const core = new ChatCore(host, proceed);
  if (place) core.change((state) => ({ ...state, place }));
  // Its screen is drawn before it is shown, and must not take it for a new one.
  if (!isNewChat(id)) core.change((state) => ({ ...state, sessionId: id, loading: true }));
  const { client, clock, outbox, delivery } = host;
  let cancelWait = () => {};
  let isDeciding = false;
  let isDue = false;
  /** The chat as the list of chats had it last. */
  let row: SessionRow | undefined;

  /** What one step sets in motion calls for the next before it is done itself: they go one after the other. */
  function proceed() {
    isDue = true;
    if (isDeciding) return;
    isDeciding = true;
    while (isDue) {
      isDue = false;
      takeStep();
    }
    isDeciding = false;
  }

  function takeStep() {
    cancelWait();
    if (core.screens === 0) return leave();
    if (!delivery.signedIn()) return;
    const isOver = core.row && !isRunning(core.row) && !replyOf(core.state.doing);
    if (isOver) endWait(core, runStateOf(core.row) === 'cancelled' ? null : runIdOf(core.row));
    const { state } = core;
    for (const message of arrived(state, client.deviceId)) {
      void outbox.complete(message.id, wasRead(state, message));
      if (isSentTwice(state, message)) core.finish(core.job, (now) => outdated(notSent(now)));
    }
    const said = state.waiting.find((message) => isSaidElsewhere(state, message, client.deviceId));
    if (said) {
      void outbox.discard(said.id);
      core.change((state) => hindered(state, tr('You told Ruvo already, on another device.')));
    }
    const now = clock.now();
    const around = { now, online: delivery.online(), row: core.row, arrivingUntil: core.arriving?.until };
    const step = nextStep(core.state, around);
    switch (step.do) {
      case 'catch up':
        return void catchUp(core);
      case 'load':
        return void loadBeside(core);
      case 'deliver':
        return void deliver(core, step.message);
      case 'wait':
        if (step.until === Number.POSITIVE_INFINITY) return;
        cancelWait = clock.after(Math.max(SHORTEST_WAIT_MS, step.until - now), proceed);
    }
  }

  function start() {
    core.until(outbox.view.subscribe(showWaiting));
    core.until(host.account.subscribe(onNews));
    core.until(host.onOnlineChange(onOnlineChange));
    core.until(() => cancelWait());
    core.until(() => {
      for (const name of core.names) host.teams.close(name);
    });
    core.answerTo(id);
    if (!isNewChat(id)) {
      core.change(outdated);
      void recallTurns(core, id);
      // It may have been chosen here just before the chat was left.
      const untold = delivery.untoldChoice(id);
      if (untold) void choose(core, untold);
    }
    row = core.row;
    void outbox.wake();
    showWaiting();
    proceed();
  }

  function showWaiting() {
    const queue = outbox.view.getState();
    const known = queue.find((message) => core.state.waiting.some(({ id }) => id === message.id));
    // The background, or another tab, is sending the first message of this new chat.
    if (!core.state.sessionId && known?.sessionId) {
      core.enter(known.sessionId);
      core.change(outdated);
    }
    const waiting = core.names.flatMap((name) => forSession(queue, name));
    if (shallow(waiting, core.state.waiting)) return;
    core.change((state) => withGiven(outboxChanged(state, waiting, client.deviceId)));
    proceed();
  }

  /** What failed for want of a signal needn't wait for its next attempt. */
  function onOnlineChange() {
    if (delivery.online() && core.state.checkAt !== null) core.change(outdated);
    proceed();
  }

  function onNews({ steered, resync }: StoreState, before: StoreState) {
    const { sessionId } = core.state;
    const previous = row;
    row = core.row;
    if (steered && steered !== before.steered && steered.sessionId === sessionId) {
      // What this phone gave the run is told by whoever gave it.
      const isOwn = core.state.waiting.some(({ steer, text }) => steer && text === steered.text.trim());
      if (!isOwn) noteSteered(core, steered.runId, steered.text);
    }
    if (resync !== before.resync) core.change(outdated);
    else if (row === previous) return;
    if (isRunning(previous) && runStateOf(row) && !isRunning(row)) expectEnd(runIdOf(previous));
    proceed();
  }

  function expectEnd(runId: string | null) {
    const { job, state } = core;
    if (replyOf(state.doing)?.runId !== runId) return;
    clock.after(LATE_END_MS, () => {
      // On a slow line, that event may only be waiting for the conversation to pass.
      if (core.arriving) return expectEnd(runId);
      if (!job.aborted && !isRunning(row)) void catchUp(core);
    });
  }

  /** What the server hasn't answered yet is waited for: it may be all that there is of what somebody wrote. */
  function leave() {
    const { is } = core.state.doing;
    if (core.closed || core.screens > 0 || is === 'sending' || is === 'changing') return;
    // Whoever comes back to what they began to write finds what they chose for it.
    if (isUnwritten() && core.state.opening && host.hasText(unsentIn(core.state))) return;
    // Nobody here hears what becomes of the messages that its run was given.
    core.steer((list) => list.map(unheard));
    keepTurns(core);
    core.close();
    host.onLeft();
  }

  const isUnwritten = () => !core.closed && !core.state.sessionId && core.state.waiting.length === 0;

  return {
    view: core.view,
    names: core.names,
    isClosed: () => core.closed,
    isUnwritten,
    close: () => core.close(),
    /** Call it when a screen shows the chat; it returns what ends that. */
    show(): () => void {
      core.screens += 1;
      if (core.names.length === 0) start();
      else proceed();
      return () => {
        core.screens -= 1;
        // The next screen may be on its way.
        clock.after(0, leave);
      };
    },
    /** Hears of each turn that a run has filled; returns what ends that. */
    onDone(listener: (turn: Turn) => void): () => void {
      core.onDone.add(listener);
      return () => void core.onDone.delete(listener);
    },
    actions: chatActions(core),
  };
}
