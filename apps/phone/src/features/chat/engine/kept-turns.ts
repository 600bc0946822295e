// The last turns of a chat, kept on the phone: they show at once, and without signal.

import type { Turn } from '@ruvo/client/transcript/turns';
import { turnsForCache } from '@ruvo/client/transcript/turns-for-cache';
import { listOf } from '@ruvo/protocol/values/json-record';
import type { ChatCore } from './chat-core';
import { recalled } from './chat-state';

const KEPT = 60;

export async function recallTurns(core: ChatCore, sessionId: string) {
  const turns = listOf(await core.host.cache.get(sessionId)) as Turn[];
  core.change((state) => recalled(state, turns));
}

/** A turn that still grows would look stopped the next time, and a message that waits, or may wait again, sent. */
export function keepTurns(core: ChatCore) {
  const { sessionId, turns, waiting, loading, takenBack } = core.state;
  // A chat that was left at once shows less than is kept of it.
  const isUnread = loading || (turns.length === 0 && takenBack === null);
  if (!sessionId || isUnread || !core.host.delivery.signedIn()) return;
  const isSettled = ({ id, status, steered, storedId }: Turn) =>
    status !== 'streaming' && (!steered || storedId) && !waiting.some((message) => message.id === id);
  const last = turns.filter(isSettled).slice(-KEPT);
  void core.host.cache.set(sessionId, turnsForCache(last));
}

/** As many of the last turns as fit, as JSON. Long results of the very last one give way. */
export function turnsThatFit(turns: Turn[], max: number): Turn[] {
  const lengthOf = (turn: Turn) => JSON.stringify(turn).length + 1;
  const withoutResults = ({ steps, ...turn }: Turn) => ({
    ...turn,
    steps: steps.map(({ result, ...step }) => step),
  });
  const kept: Turn[] = [];
  let room = max - 1;
  for (const turn of [...turns].reverse()) {
    const isTooLong = kept.length === 0 && lengthOf(turn) > room;
    const next = isTooLong ? withoutResults(turn) : turn;
    room -= lengthOf(next);
    if (room < 0) break;
    kept.unshift(next);
  }
  return kept;
}
