// Messages for a run that goes on: what it doesn't take is sent when it is over.

import {
  releaseHeld,
  removeSteer,
  type SteerItem,
  sendNext,
  setSteerState,
  steerArrived,
  steerItem,
} from '@ruvo/client/transcript/steering';
import type { MessageRow } from '@ruvo/client/transcript/turns';
import { friendly } from '#/state/connection/friendly';
import type { ChatCore } from './chat-core';
import { runOf, steered } from './chat-state';
import { newMessage, untold } from './choices';

/** Settles once the message is stored. */
export async function queueSteer({ steers, state }: ChatCore, text: string) {
  const item = steerItem(state.sessionId ?? '', text, 'queued');
  void steers?.change((list) => [...list, item]);
  await steers?.saved();
}

/** Hands the message to the run, or sends it before the others when none goes on. */
export async function steerNow(core: ChatCore, id: string) {
  const { state, steers, host } = core;
  const item = state.steers.find((steer) => steer.id === id);
  if (!item || !steers) return;
  if (state.editingSteer === id) core.change((now) => ({ ...now, editingSteer: null }));
  if (item.state === 'held') return void steers.change((list) => releaseHeld(list, id));
  if (item.state !== 'queued') return;

  const runId = runOf(state.doing)?.runId;
  // A run may have it already: that is found out when none goes on. Nor may it act under what was chosen before.
  if (!runId || item.unsure || untold(state)) return void steers.change((list) => sendNext(list, id));
  // Stored before the run can hear of it: an app that ends now must not send it again.
  const { after } = await steers.change((list) => setSteerState(list, id, 'sending'));
  // Another tab that doesn't know of the run yet has sent it as a message.
  if (!after.some((steer) => steer.id === id)) return;
  const taken = await host.client.steerRun(runId, item.text).catch((error: unknown) => {
    core.change((now) => ({ ...now, error: friendly(error) }));
    return false;
  });
  if (!host.delivery.signedIn()) return;
  void steers.change((list) => {
    if (list.find((steer) => steer.id === id)?.state !== 'sending') return list;
    return taken ? setSteerState(list, id, 'delivered') : sendNext(list, id);
  });
  if (taken) noteSteered(core, runId, item.text);
}

/** The run has the message, from here or from another device. */
export function noteSteered(core: ChatCore, runId: string, text: string) {
  const run = runOf(core.state.doing);
  const said = text.trim();
  if (run && said && (run.runId ?? runId) === runId) core.change((state) => steered(state, runId, said));
}

/** The chat is idle: the message goes the way of all others. It keeps its id, so it can't be sent twice. */
export async function sendSteer(core: ChatCore, { id, text }: SteerItem) {
  core.sentSteers.add(id);
  core.showSteers(core.state.steers);
  await core.host.outbox.enqueue(newMessage(core, { id, text }));
  void core.steers?.change((list) => removeSteer(list, id));
}

/** No run goes on any more that could have taken them: the history tells which ones did arrive. */
export function settleUnsure({ steers, state }: ChatCore, unsure: SteerItem[], rows: MessageRow[]) {
  if (unsure.length === 0) return;
  const asked = new Set(unsure.map(({ id }) => id));
  void steers?.change((list) =>
    list.flatMap((item) => {
      // It stays while somebody edits it.
      if (!asked.has(item.id) || item.id === state.editingSteer) return [item];
      const { unsure: _, ...sure } = item;
      return steerArrived(rows, item) ? [] : [sure];
    }),
  );
}
