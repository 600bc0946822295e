// The steps of a chat that awaits a reply: from the message, or from a run that began elsewhere, to its end.

import { type ChatEvent, eventRunId } from '@ruvo/client/chats/chat-events';
import { followCursor, type SessionState } from '@ruvo/client/chats/chat-streams';
import { applyEvent } from '@ruvo/client/transcript/apply-event';
import { messagesBefore } from '@ruvo/client/transcript/edit-message';
import { finish, lostTurn } from '@ruvo/client/transcript/end-turn';
import {
  alignRunStart,
  begunBy,
  deviceOf,
  namedBy,
  type RunStart,
  runStartOf,
  seedFollowedRun,
  visiblePrompt,
} from '@ruvo/client/transcript/followed-run';
import { holdsLines } from '@ruvo/client/transcript/steering';
import type { Turn } from '@ruvo/client/transcript/turns';
import { isElsewhere, isSameMessage } from '@ruvo/client/transcript/user-message';
import { recordOf } from '@ruvo/protocol/values/json-record';
import {
  type ChatState,
  hindered,
  IDLE,
  liveTurn,
  RETRY_MS,
  replyOf,
  unhindered,
  withTurn,
} from './chat-state';
import { withoutWaiting } from './stored-messages';

/** An earlier attempt gives way to the new one, with what was answered to it. */
export function sending(state: ChatState, message: Turn, live: Turn): ChatState {
  // What the history has was only taken for it.
  const turns = state.turns.map((turn) =>
    turn.id === message.id && turn.storedId ? { ...turn, id: turn.storedId } : turn,
  );
  return {
    ...state,
    error: null,
    ended: null,
    doing: { is: 'sending', live, runId: null, stopping: false, messageId: message.id },
    turns: [...messagesBefore(turns, message.id), message, live],
  };
}

export function accepted(state: ChatState): ChatState {
  const { doing } = state;
  if (doing.is !== 'sending') return state;
  return { ...state, typed: null, doing: { ...doing, is: 'streaming', lastSeq: 0 } };
}

/** The message is still in the outbox, and shows from there, unless the history has brought it meanwhile. */
export function notSent(state: ChatState): ChatState {
  const { doing } = state;
  if (doing.is !== 'sending' && doing.is !== 'missing') return state;
  const { live, messageId } = doing;
  const turns = state.turns.filter(({ id, storedId }) => id !== live.id && (id !== messageId || storedId));
  return { ...state, typed: null, doing: IDLE, turns };
}

/** `run`: what the server says of it, if it could be asked. */
export function following(
  before: ChatState,
  { live, runId, device }: { live: Turn; runId: string; device: string },
  run: SessionState | null,
): ChatState {
  const start = run?.userMessage ? runStartOf(run) : undefined;
  // How another run ended that was missed, the history will tell.
  const state = isAwaited(before, runId, start) ? before : withoutMissed(before, live.startedAt ?? 0);
  const missed = replyOf(state.doing);
  const { id = live.id, startedAt = live.startedAt } = missed?.live ?? {};
  const begun = begunBy({ ...live, id, startedAt }, start ?? {});
  const messageId = start ? undefined : missed?.messageId;
  const stopping = missed?.stopping ?? false;
  const behind = (run?.lastSeq ?? 0) > followCursor(run, runId) && !missed;
  return {
    ...state,
    ended: null,
    doing: { is: 'following', live: begun, runId, device, behind, stopping, start, messageId },
    turns: withoutWaiting({ ...state, turns: seedFollowedRun(state.turns, begun, run) }),
  };
}

/** All has been heard that the run had said before. */
export const caughtUp = (state: ChatState): ChatState =>
  state.doing.is === 'following' && state.doing.behind
    ? { ...state, doing: { ...state.doing, behind: false } }
    : state;

/** Nobody will hear that reply here. If the server lacks its message, what the run answers was written before. */
function withoutMissed(before: ChatState, now: number): ChatState {
  const state = ended(before, 'told', now);
  return { ...state, turns: withoutWaiting(state) };
}

/** Whether it may be the run whose reply is awaited. */
function isAwaited({ doing, turns }: ChatState, runId: string, start?: RunStart): boolean {
  const reply = replyOf(doing);
  if (reply?.runId) return reply.runId === runId;
  const message = turns.find(({ id }) => id === reply?.messageId);
  const prompt = start && visiblePrompt(start);
  if (!message || !start) return true;
  if (isElsewhere(message.fromDevice, deviceOf(start))) return false;
  return prompt != null && isSameMessage(message, prompt);
}

/** Only the live turn moves: `shown` puts it among the others. */
export function heard(before: ChatState, event: ChatEvent, now: number): ChatState {
  const runId = eventRunId(event.raw);
  const known = replyOf(before.doing)?.runId ?? runId;
  if (runId && runId !== known) return before;
  const state = event.type === 'run.started' ? begun(before, event.raw) : before;
  const { doing } = state;
  if (doing.is !== 'streaming' && doing.is !== 'following') return before;
  const live = applyEvent(doing.live, event, now);
  if (doing.is === 'following') return { ...state, doing: { ...doing, live } };
  return {
    ...state,
    doing: { ...doing, live, runId: known, lastSeq: Math.max(doing.lastSeq, seqOf(event)) },
  };
}

/** The run says how it began, and so the server names the message that it answers. */
function begun(state: ChatState, raw: unknown): ChatState {
  const { doing, turns } = state;
  const start: RunStart = recordOf(raw);
  if (doing.is === 'following') {
    const aligned = alignRunStart(turns, doing.live.id, start);
    return { ...state, doing: { ...doing, start, messageId: undefined }, turns: aligned };
  }
  const message = turns.find(({ id }) => id === replyOf(doing)?.messageId);
  if (doing.is !== 'streaming' || !message) return state;
  const named = namedBy(message, start);
  // While the run's first word was on its way, the history may have told of the message, and of its answer.
  const isTold = (turn: Turn) => turn !== message && turn.storedId === named.storedId;
  const told = named.storedId ? turns.findIndex(isTold) : -1;
  const others = turns.filter((_, place) => told === -1 || place < told || place >= turns.indexOf(message));
  return { ...state, doing: { ...doing, start }, turns: withTurn(others, named) };
}

function seqOf({ seq, raw }: ChatEvent): number {
  const number = seq ?? recordOf(raw).seq;
  return typeof number === 'number' ? number : 0;
}

export function shown(state: ChatState): ChatState {
  const live = liveTurn(state.doing);
  const turns = live ? withTurn(state.turns, live) : state.turns;
  return turns === state.turns ? state : { ...state, turns };
}

export const stopping = (state: ChatState, wanted: boolean): ChatState =>
  'live' in state.doing ? { ...state, doing: { ...state.doing, stopping: wanted } } : state;

export const notStopped = (state: ChatState): ChatState => hindered(state, "Couldn't stop it. Try again.");

/** "told" by its last event, "stopped" when it was to end and says nothing any more, "lost" when nobody can tell. */
export type Ending = 'told' | 'stopped' | 'lost';

/** `unread`: the texts, one below the other, that the run was given and has not read. Whoever wrote them sends them. */
export function ended(state: ChatState, how: Ending, now: number, unread = ''): ChatState {
  const { doing } = state;
  if (!('live' in doing) || doing.is === 'sending') return state;
  const last = lastTurn(doing.live, how, now);
  // One stream that told everything leaves nothing to ask.
  const isComplete = doing.is === 'streaming' && how === 'told';
  const checkAt = how === 'lost' || doing.is === 'missing' ? now + RETRY_MS : 0;
  return {
    ...unhindered(state),
    doing: IDLE,
    turns: withTurn(state.turns, last).filter(({ steered, text }) => !steered || !holdsLines(unread, text)),
    checkAt: isComplete ? state.checkAt : checkAt,
    seenRun: doing.runId ?? state.seenRun,
    ended: how === 'told' ? last : null,
  };
}

function lastTurn(live: Turn, how: Ending, now: number): Turn {
  if (how === 'lost') return lostTurn(live, now);
  return finish(live, how === 'stopped' ? 'stopped' : 'done', now);
}
