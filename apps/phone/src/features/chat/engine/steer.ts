// Messages for a run that goes on. What it isn't given, or doesn't take, goes out like all others once it is over.

import {
  editSteer,
  releaseHeld,
  STEER_TEXT_MAX,
  type SteerItem,
  sendNext,
  setSteerState,
  settleUnstopped,
  steerArrived,
} from '@ruvo/client/transcript/steering';
import { stampMs } from '@ruvo/client/transcript/tool-calls';
import type { MessageRow } from '@ruvo/client/transcript/turns';
import { friendly } from '#/state/connection/friendly';
import { givenBeside } from '#/state/outbox/outbox-steers';
import type { ChatCore } from './chat-core';
import { hindered, outdated, replyOf } from './chat-state';
import { untold } from './choices';
import { steered } from './stored-messages';

/** Hands the message to the run, or sends it before the others when that can't be. */
export async function steerNow(core: ChatCore, id: string) {
  const { state, host } = core;
  const { client, delivery, outbox } = host;
  const message = state.waiting.find((entry) => entry.id === id);
  const { runId, start } = replyOf(state.doing) ?? {};
  const steering = message?.steer;
  if (!steering) return;
  openSteer(core, null);
  if (steering.state === 'held') {
    core.steer((list) => releaseHeld(list, id));
    return void outbox.retryNow(id);
  }

  if (steering.state !== 'queued') return;

  // A run may have it already: that is found out when none goes on. Nor may it act under what was chosen before.
  const isUnsure = message.unsure || steering.unsure;
  if (!runId || isUnsure || untold(state) || message.text.length > STEER_TEXT_MAX)
    return core.steer((list) => sendNext(list, id));
  // Stored before the run can hear of it: an app that ends now must not send it again.
  const given = await outbox.give(id, { runId, runAt: stampMs(start?.ts) ?? undefined });
  if (!given) return;
  const taken = await client.steerRun(runId, given.text).catch((error: unknown) => {
    core.change((now) => hindered(now, friendly(error)));
    return null;
  });
  // A refusal is certain, however late it comes.
  if (taken === false)
    core.steer((list) => list.map((item) => (item.id === id ? notGiven(item) : item)), runId);
  // The run may be over by now, and the message be back among those that wait.
  const now = outbox.all().find((entry) => entry.id === id)?.steer;
  if (!delivery.signedIn() || now?.state !== 'sending' || now.runId !== runId) return;
  if (taken) {
    core.steer((list) => setSteerState(list, id, 'delivered'), runId);
  } else {
    // Unless it said no, the run may have it.
    if (taken === null) core.change(outdated);
    // A stop may have come meanwhile.
    const { unstopped } = now;
    core.steer((list) => {
      const next = sendNext(taken === null ? list : setSteerState(list, id, 'queued'), id);
      return unstopped ? next.map((item) => (item.id === id ? { ...item, unstopped } : item)) : next;
    }, runId);
  }
}

/** What the run that goes on has read is in the history, and in none of the turns before it. */
export function noteRead(core: ChatCore, rows: MessageRow[]) {
  const { waiting, doing } = core.state;
  const runId = replyOf(doing)?.runId;
  for (const message of waiting) {
    const { id, text, steer } = message;
    if (!runId || !steer?.unsure || steer.runId !== runId) continue;
    if (!steerArrived(rows, { text, runAt: steer.runAt }, givenBeside(waiting, message))) continue;
    void core.host.outbox.complete(id, true);
    noteSteered(core, runId, text);
  }
}

/** The run goes on, though it was to stop: what that has kept back waits for its end again. */
export const waitAgain = (core: ChatCore, runId: string) =>
  core.steer((list) =>
    list.map((item) =>
      item.state === 'held' && core.keptBack.has(item.id)
        ? { ...item, state: 'queued', unstopped: runId }
        : item,
    ),
  );

/** That wait is over. `endedItself`: the run that did. */
export function endWait(core: ChatCore, endedItself: string | null) {
  if (core.state.waiting.some(({ steer }) => steer?.unstopped))
    core.steer((list) => settleUnstopped(list, endedItself));
}

const notGiven = ({ unsure: _, ...item }: SteerItem): SteerItem => item;

/** The run has the message, from here or from another device. */
export function noteSteered(core: ChatCore, runId: string, text: string) {
  const run = replyOf(core.state.doing);
  const said = text.trim();
  if (run && said && (run.runId ?? runId) === runId) core.change((state) => steered(state, runId, said));
}

/** Opens one of the messages for editing, or none. It waits for its writer meanwhile. */
export function openSteer(core: ChatCore, id: string | null) {
  core.steer((list) =>
    list.map(({ edit, ...steer }) => (steer.id === id ? { ...steer, edit: edit ?? steer.text } : steer)),
  );
}

export function saveSteer(core: ChatCore, id: string, text: string) {
  core.steer((list: SteerItem[]) => editSteer(list, id, text));
  openSteer(core, null);
}
