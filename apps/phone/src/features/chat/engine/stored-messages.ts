// Which messages the server has, and what its history and the outbox say together.

import type { SessionState } from '@ruvo/client/chats/chat-streams';
import type { SessionHistory } from '@ruvo/client/chats/sessions-domain';
import { markInterrupted } from '@ruvo/client/transcript/end-turn';
import { readHistory } from '@ruvo/client/transcript/read-history';
import { sameOr } from '@ruvo/client/transcript/same-or';
import { isSteerShown, steeredTurn } from '@ruvo/client/transcript/steering';
import type { Turn } from '@ruvo/client/transcript/turns';
import { isSameMessage } from '@ruvo/client/transcript/user-message';
import { recordOf } from '@ruvo/protocol/values/json-record';
import type { OutboxEntry } from '#/state/outbox/outbox-rules';
import { type ChatState, outdated, replyOf } from './chat-state';
import { messageTurn } from './message-turn';

/** `waiting`: the chat's messages in the outbox, which others may send, too. */
export function outboxChanged(state: ChatState, waiting: OutboxEntry[], device: string | null): ChatState {
  const isIn = (list: { id: string }[], { id }: OutboxEntry) => list.some((other) => other.id === id);
  const sent = state.waiting.filter(
    (message) =>
      message.state === 'sending' &&
      message.unsure &&
      !isIn(waiting, message) &&
      !isIn(state.turns, message) &&
      !isShown(state, message, device, message.attempts > 1),
  );
  // What a run was given and may not have read is back among those that wait.
  const isBack = ({ steered, storedId, text }: Turn) =>
    steered &&
    !storedId &&
    waiting.some((message) => message.steer?.state === 'queued' && message.text === text);
  const turns = sameOr(
    state.turns,
    state.turns.filter((turn) => !isBack(turn)),
  );
  if (sent.length === 0) return { ...state, waiting, turns };
  return { ...outdated(state), waiting, turns: [...turns, ...sent.map(sentTurn)] };
}

/** One that a run may have had was asked about first, and is most likely there. */
const sentTurn = (message: OutboxEntry): Turn =>
  message.steer?.unsure ? steeredTurn(message.steer.runId ?? '', message.text) : messageTurn(message);

/** Whether the history is older than that: it still has a message that was taken back here. */
export const isTakenBack = ({ takenBack }: ChatState, { messages }: SessionHistory): boolean =>
  messages.some(({ id }) => String(id) === takenBack);

/** `run`: what the server said of the chat's runs, null when it couldn't be asked. */
export function reloaded(
  state: ChatState,
  history: SessionHistory,
  run: SessionState | null,
  settled = false,
): ChatState {
  const reply = replyOf(state.doing);
  const running = reply !== null || Boolean(run?.activeRunId);
  const read = readHistory(state.turns, history, { run: reply, running, ended: state.ended, settled });
  const turns = reply ? read : withoutWaiting({ ...state, turns: read });
  return {
    ...state,
    turns: run?.interrupted && !reply ? markInterrupted(turns, run.interruptedReason) : turns,
    edition: state.edition + 1,
    loading: false,
    loadError: null,
    // The history may have come between the message and its reply.
    checkAt: reply ? 0 : state.checkAt,
  };
}

/** The reply that was missing doesn't come: the server may never have had the message. */
export const givenUp = (state: ChatState): ChatState => ({ ...state, turns: withoutWaiting(state) });

/** What the server doesn't have shows from the outbox. */
export function withoutWaiting({ turns, waiting }: ChatState): Turn[] {
  let isMissing = false;
  const others = turns.filter(({ id, role, status, storedId }) => {
    if (role === 'user') isMissing = !storedId && waiting.some((message) => message.id === id);
    return !isMissing || status === 'streaming';
  });
  return sameOr(turns, others);
}

/** The last message that the server is known to have; empty when there was none, undefined when nobody knows. */
export function lastStored({ turns, sessionId, loading, loadError }: ChatState): string | undefined {
  const last = turns.findLast(({ role, storedId }) => role === 'user' && storedId);
  const isRead = sessionId === null || (!loading && loadError === null);
  return last?.storedId ?? (isRead ? '' : undefined);
}

/**
 * Whether the history has brought that message of this device. `hadArrived`: the server is known to have had it before
 * it was posted last.
 */
export function isStored(
  { doing, turns }: ChatState,
  message: OutboxEntry,
  device: string | null,
  hadArrived = false,
): boolean {
  const { after } = message.unsure ?? {};
  const from = after ? turns.findIndex(({ storedId }) => storedId === after) : 0;
  const { id } = recordOf(replyOf(doing)?.start?.user_message);
  return turns.some(({ role, storedId, fromDevice = device, ...turn }, place) => {
    if (role !== 'user' || !storedId) return false;
    if (turn.id === message.id) return true;
    // The same words may have been written before. What a run goes on about was written just now.
    const isBehind = after !== undefined && from !== -1 && place >= from && storedId !== after;
    const isNew = hadArrived || isBehind || storedId === String(id);
    return isNew && fromDevice === device && isSameMessage(turn, messageTurn(message));
  });
}

/** The messages in the outbox that arrived, though nobody heard the server say so. */
export const arrived = (state: ChatState, device: string | null): OutboxEntry[] =>
  state.waiting.filter((message) => isShown(state, message, device));

function isShown(state: ChatState, message: OutboxEntry, device: string | null, hadArrived = false): boolean {
  const { text, steer, unsure } = message;
  if (steer?.unsure && isSteerShown(state.turns, { text, runAt: steer.runAt })) return true;
  return unsure !== undefined && isStored(state, message, device, hadArrived);
}
