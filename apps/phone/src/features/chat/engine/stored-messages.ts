// Which messages the server has, and what its history and the outbox say together.

import type { SessionState } from '@ruvo/client/chats/chat-streams';
import type { SessionHistory } from '@ruvo/client/chats/sessions-domain';
import { markInterrupted } from '@ruvo/client/transcript/end-turn';
import { readHistory } from '@ruvo/client/transcript/read-history';
import { sameOr } from '@ruvo/client/transcript/same-or';
import { isSteerShown, steeredTurn } from '@ruvo/client/transcript/steering';
import type { Turn } from '@ruvo/client/transcript/turns';
import { isElsewhere, isSameMessage } from '@ruvo/client/transcript/user-message';
import { DONE_WITH_PAGE } from '@ruvo/protocol/computers/done-with-page';
import type { OutboxEntry, Unsure } from '#/state/outbox/outbox-rules';
import { givenBeside } from '#/state/outbox/outbox-steers';
import { type ChatState, outdated, renewed, replyOf } from './chat-state';
import { messageTurn } from './message-turn';

/** `waiting`: the chat's messages in the outbox, which others may send, too. */
export function outboxChanged(state: ChatState, waiting: OutboxEntry[], device: string | null): ChatState {
  const isIn = (list: { id: string }[], { id }: OutboxEntry) => list.some((other) => other.id === id);
  // Another tab may have sent it, or found that the server has it.
  const gone = state.waiting.filter(
    (message) => message.unsure && !isIn(waiting, message) && !isIn(state.turns, message),
  );
  const unseen = gone.filter(
    (message) =>
      message.state === 'sending' &&
      !message.replaces &&
      !wasRead(state, message) &&
      !isShown(state, message, device),
  );
  // What a run was given and may not have read is back among those that wait.
  const isBack = ({ id, storedId }: Turn) =>
    !storedId &&
    waiting.some(
      ({ steer, text }) =>
        steer?.state === 'queued' && steer.runId && steeredTurn(steer.runId, text).id === id,
    );
  const turns = sameOr(
    state.turns,
    state.turns.filter((turn) => !isBack(turn)),
  );
  if (gone.length === 0) return { ...state, waiting, turns };
  // A history that was asked for before may lack them. The first one counts all the same.
  const isBehind = unseen.length > 0 && state.edition > 0;
  return {
    ...outdated(isBehind ? renewed(state) : state),
    waiting,
    turns: [...turns, ...unseen.map((message) => sentTurn(message, device))],
  };
}

/** A message has reached the run that goes on. Where exactly the run read it, the server's history will tell. */
export function steered(state: ChatState, runId: string, text: string): ChatState {
  const steered = steeredTurn(runId, text);
  if (state.turns.some(({ id }) => id === steered.id)) return state;
  return { ...state, turns: [...state.turns, steered], checkAt: 0 };
}

/** What the run has stands in the conversation. */
export function withGiven(state: ChatState): ChatState {
  const runId = replyOf(state.doing)?.runId;
  const given = state.waiting.filter(({ steer }) => steer?.state === 'delivered' && steer.runId === runId);
  return given.reduce((next, { text }) => steered(next, runId ?? '', text), state);
}

/** One that a run may have had was asked about first, and is most likely there. */
const sentTurn = (message: OutboxEntry, device: string | null): Turn =>
  message.steer?.unsure ? steeredTurn(message.steer.runId ?? '', message.text) : messageTurn(message, device);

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
  // A run that was found, and hasn't said how it began, may answer another message.
  const isDoubted = state.doing.is === 'missing' || (state.doing.is === 'following' && !reply?.start);
  const live = reply && { ...reply, missing: isDoubted };
  const read = readHistory(state.turns, history, { run: live, running, ended: state.ended, settled });
  const turns = reply ? read : withoutWaiting({ ...state, turns: read });
  return {
    ...state,
    turns: run?.interrupted && !reply ? markInterrupted(turns, run.interruptedReason) : turns,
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

const isAlike = (turn: Turn, message: OutboxEntry) =>
  turn.role === 'user' && !turn.steered && isSameMessage(turn, messageTurn(message));

/** Where the server will have a message that is posted now, if the history was read and no other may be there. */
export function placeOf(state: ChatState, message: OutboxEntry): Unsure {
  const { turns, waiting, sessionId, loading, loadError, checkAt, edition, looks } = state;
  // Whoever is done with a page may have said so of an earlier one elsewhere: that must be known.
  const isKnown = message.text === DONE_WITH_PAGE ? edition === looks : edition > 0 || looks === 0;
  const isRead = !loading && loadError === null && checkAt === null && isKnown;
  const isFirst = waiting.every(({ id, unsure }) => id === message.id || !unsure);
  if (!isFirst || (sessionId !== null && !isRead)) return {};
  const last = turns.findLastIndex(({ role, storedId }) => role === 'user' && storedId);
  const others = turns.slice(last + 1).filter((turn) => isAlike(turn, message)).length;
  return { after: turns[last]?.storedId ?? '', ...(others > 0 && { others }) };
}

/** Of these words, and told by the server, if only as what a run answers. */
const isTold = (turn: Turn, message: OutboxEntry) => (turn.storedId || turn.told) && isAlike(turn, message);

/** Whether the conversation seems to show the message, which the server has. */
export const isShown = ({ turns }: ChatState, message: OutboxEntry, device: string | null): boolean =>
  turns.some((turn) => isTold(turn, message) && !isElsewhere(turn.fromDevice, device ?? undefined));

/** The messages in the outbox that arrived, though nobody heard the server say so. */
export const arrived = (state: ChatState, device: string | null): OutboxEntry[] =>
  state.waiting.filter((message) => wasRead(state, message) || isStored(state, message, device));

/** Whether the message, which has arrived, is on its way once more: the conversation then has it in another place. */
export const isSentTwice = ({ doing, turns }: ChatState, { id }: OutboxEntry): boolean =>
  doing.is === 'sending' && doing.messageId === id && turns.some((turn) => turn.id === id && !turn.storedId);

/** Somebody was done with a page on two devices at once: the run that was in the way of the one's word began with the other's. */
export function isSaidElsewhere({ turns }: ChatState, message: OutboxEntry, device: string | null): boolean {
  const { text, state, refusedAfter, unsure } = message;
  if (text !== DONE_WITH_PAGE || state !== 'queued') return false;
  const last = turnsAfter(turns, refusedAfter ?? unsure?.after)?.findLast(
    ({ role, steered }) => role === 'user' && !steered,
  );
  return isElsewhere(last?.fromDevice, device ?? undefined) && !!last && !!isTold(last, message);
}

/** Each that the server has stands for one that was written. In doubt the message is posted again: it knows it then. */
function isStored({ turns }: ChatState, message: OutboxEntry, device: string | null): boolean {
  const { after, others = 0 } = message.unsure ?? {};
  const isOwn = (turn: Turn) => turn.fromDevice === device && isTold(turn, message);
  const since = turnsAfter(turns, after)?.filter(isOwn) ?? [];
  return since.length > others;
}

/** What stands behind that message, or behind none; nothing when nobody knows where that is. */
function turnsAfter(turns: Turn[], after?: string): Turn[] | undefined {
  const place = turns.findIndex(({ storedId }) => storedId === after);
  return after === '' ? turns : after && place !== -1 ? turns.slice(place + 1) : undefined;
}

/** Whether a run that may have the message has read it, by what the conversation shows. */
export function wasRead({ turns, waiting }: ChatState, message: OutboxEntry): boolean {
  const { text, steer } = message;
  return !!steer?.unsure && isSteerShown(turns, { text, runAt: steer.runAt }, givenBeside(waiting, message));
}
