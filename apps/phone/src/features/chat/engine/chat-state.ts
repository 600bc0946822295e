// One chat as its engine knows it, and the steps from one state to the next. A step that doesn't fit what the chat is
// doing changes nothing: whoever comes too late does no harm.

import { type ChatEvent, eventRunId } from '@ruvo/client/chats/chat-events';
import type { SessionState } from '@ruvo/client/chats/chat-streams';
import type { SessionHistory } from '@ruvo/client/chats/sessions-domain';
import { applyEvent } from '@ruvo/client/transcript/apply-event';
import { messagesBefore } from '@ruvo/client/transcript/edit-message';
import { finish, lostTurn, markInterrupted } from '@ruvo/client/transcript/end-turn';
import type { ChangeRecord } from '@ruvo/client/transcript/file-changes';
import { alignRunStart, seedFollowedRun } from '@ruvo/client/transcript/followed-run';
import { mergeTurns } from '@ruvo/client/transcript/merge-turns';
import { userTurn } from '@ruvo/client/transcript/new-turns';
import type { SteerItem } from '@ruvo/client/transcript/steering';
import { messagesToTurns } from '@ruvo/client/transcript/stored-turns';
import type { Turn } from '@ruvo/client/transcript/turns';
import { recordOf } from '@ruvo/protocol/values/json-record';
import type { Opening, OutboxEntry } from '#/state/outbox/outbox-rules';

/** Exactly while a live turn grows, something fills it. `stopping`: the user wants it to end. */
export type Doing =
  | { is: 'idle' }
  /** Asks the server what it knows of the chat. A message that is typed meanwhile doesn't wait for that. */
  | { is: 'looking' }
  /** Has the server change the conversation. Nothing else begins before it has answered. */
  | { is: 'changing' }
  /** The server doesn't have the message yet. */
  | { is: 'sending'; live: Turn; stopping: boolean; messageId: string }
  /** The reply to that message arrives. Its run is known by name once it has said something. */
  | { is: 'streaming'; live: Turn; stopping: boolean; runId: string | null; lastSeq: number }
  /** The chat's run began elsewhere, or before the chat was opened. */
  | { is: 'following'; live: Turn; stopping: boolean; runId: string; device: string }
  /** No screen shows the chat any more, or its account has ended. */
  | { is: 'closed' };

export interface ChatState {
  /** Null while the chat doesn't exist on the server. */
  sessionId: string | null;
  doing: Doing;
  /** The conversation, with the live turn as it was at the last display frame. */
  turns: Turn[];
  /** The chat's messages in the outbox, oldest first. */
  waiting: OutboxEntry[];
  /** Messages for the run that goes on. */
  steers: SteerItem[];
  editingSteer: string | null;
  changes: ChangeRecord[];
  loading: boolean;
  loadError: string | null;
  /** What the last failed action has to say. */
  error: string | null;

  /** What was chosen here for the chat and the server may not know: nothing is posted before it does. */
  opening: Opening | null;
  /** The message that went out last from here, as it was written. */
  lastSent: OutboxEntry | null;
  /** A message typed while nothing was in its way. If a run is after all, it goes back to its writer. */
  typed: string | null;

  // How far the conversation is known to be the server's.
  /** When to read it anew; null while nothing can have been missed. */
  checkAt: number | null;
  /** Grows with every change of the conversation: what was asked for before is outdated. */
  edition: number;
  /** The last run that needs no look any more. */
  seenRun: string | null;
  /** The end of the last run, if this phone was told of it: the server's record of it may come later. */
  ended: Turn | null;
}

const IDLE: Doing = { is: 'idle' };

/** What the server refused or couldn't tell is asked for again after this time. */
export const RETRY_MS = 10_000;

export const newChatState = (): ChatState => ({
  sessionId: null,
  doing: IDLE,
  turns: [],
  waiting: [],
  steers: [],
  editingSteer: null,
  changes: [],
  loading: false,
  loadError: null,
  error: null,
  opening: null,
  lastSent: null,
  typed: null,
  checkAt: null,
  edition: 0,
  seenRun: null,
  ended: null,
});

export const liveTurn = (doing: Doing): Turn | null => ('live' in doing ? doing.live : null);
export const runOf = (doing: Doing) => ('runId' in doing ? doing : null);

/** The turn in the place of the one with its id. */
function withTurn(turns: Turn[], turn: Turn): Turn[] {
  const at = turns.findLastIndex(({ id }) => id === turn.id);
  if (at === -1 || turns[at] === turn) return turns;
  const next = turns.slice();
  next[at] = turn;
  return next;
}

const withoutTurns = (turns: Turn[], ...ids: string[]) => turns.filter(({ id }) => !ids.includes(id));

// A message on its way

/** An earlier attempt gives way to the new one, with what was answered to it. */
export const sending = (state: ChatState, message: Turn, live: Turn): ChatState => ({
  ...state,
  error: null,
  ended: null,
  doing: { is: 'sending', live, stopping: false, messageId: message.id },
  turns: [...messagesBefore(state.turns, message.id), message, live],
});

export function accepted(state: ChatState): ChatState {
  const { doing } = state;
  if (doing.is !== 'sending') return state;
  const { live, stopping } = doing;
  return { ...state, typed: null, doing: { is: 'streaming', live, stopping, runId: null, lastSeq: 0 } };
}

/** The message is still in the outbox, and shows from there. */
export function notSent(state: ChatState): ChatState {
  const { doing, turns } = state;
  if (doing.is !== 'sending') return state;
  return { ...state, typed: null, doing: IDLE, turns: withoutTurns(turns, doing.messageId, doing.live.id) };
}

/** The server has the message, and nobody here hears its reply. */
export function unheard(state: ChatState, now: number): ChatState {
  const { doing, turns } = state;
  if (doing.is !== 'sending' && doing.is !== 'streaming') return state;
  const left = { ...state, typed: null, doing: IDLE, edition: state.edition + 1, checkAt: 0 };
  if (!doing.stopping) return { ...left, turns: withoutTurns(turns, doing.live.id) };
  return { ...left, turns: withTurn(turns, finish(doing.live, 'stopped', now)) };
}

// A run that goes on

/** `run`: what the server says of it, if it could be asked. */
export const following = (
  state: ChatState,
  followed: { live: Turn; runId: string; device: string; stopping: boolean },
  run: SessionState | null,
): ChatState => ({
  ...state,
  ended: null,
  doing: { is: 'following', ...followed },
  turns: seedFollowedRun(state.turns, followed.live, run),
});

/** Only the live turn moves: `shown` puts it among the others. */
export function heard(state: ChatState, event: ChatEvent, now: number): ChatState {
  const doing = runOf(state.doing);
  const runId = eventRunId(event.raw);
  if (!doing || (runId && doing.runId && runId !== doing.runId)) return state;
  const live = applyEvent(doing.live, event, now);
  if (doing.is === 'streaming') {
    const lastSeq = Math.max(doing.lastSeq, seqOf(event));
    return { ...state, doing: { ...doing, live, lastSeq, runId: doing.runId ?? runId } };
  }
  const turns = event.type === 'run.started' ? alignRunStart(state.turns, live.id, event.raw) : state.turns;
  return { ...state, turns, doing: { ...doing, live } };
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

export const notStopped = (state: ChatState): ChatState => ({
  ...state,
  error: "Couldn't stop it. Try again.",
});

/**
 * "told" by the run's own last event, "over" by the chat list while that event is missing, "lost" when nobody can
 * tell, "stopped" when the run was to end and says nothing any more.
 */
export type Ending = 'told' | 'over' | 'lost' | 'stopped';

export function ended(state: ChatState, how: Ending, now: number): ChatState {
  const doing = runOf(state.doing);
  if (!doing) return state;
  const last = lastTurn(doing.live, how, now);
  // One stream that told everything leaves nothing to ask.
  const isComplete = doing.is === 'streaming' && how === 'told';
  const checkAt = how === 'lost' ? now + RETRY_MS : 0;
  return {
    ...state,
    doing: IDLE,
    turns: withTurn(state.turns, last),
    checkAt: isComplete ? state.checkAt : checkAt,
    edition: state.edition + 1,
    seenRun: doing.runId ?? state.seenRun,
    ended: how === 'told' ? last : null,
  };
}

function lastTurn(live: Turn, how: Ending, now: number): Turn {
  if (how === 'lost') return lostTurn(live, now);
  return finish(live, how === 'stopped' ? 'stopped' : 'done', now);
}

// What the server knows

/** `seenRun`: the run that the chat list speaks of. */
export const looking = (state: ChatState, seenRun: string | null): ChatState => ({
  ...state,
  doing: { is: 'looking' },
  checkAt: null,
  seenRun: seenRun ?? state.seenRun,
});

export const changing = (state: ChatState): ChatState => ({
  ...state,
  error: null,
  ended: null,
  doing: { is: 'changing' },
});

export const idle = (state: ChatState): ChatState => ({ ...state, doing: IDLE });
export const closed = (state: ChatState): ChatState => ({ ...state, doing: { is: 'closed' } });

/** `run`: what the server said of the chat's runs, null when it couldn't be asked. */
export function reloaded(state: ChatState, history: SessionHistory, run: SessionState | null): ChatState {
  const live = liveTurn(state.doing);
  const running = live !== null || Boolean(run?.activeRunId);
  const stored = messagesToTurns(history.messages, history.runs, { running });
  const turns = live
    ? seedFollowedRun(stored, live, { userMessage: promptOf(state.turns, live) })
    : run?.interrupted
      ? markInterrupted(stored, run.interruptedReason)
      : stored;
  return {
    ...state,
    turns: mergeTurns(state.turns, turns, state.ended),
    changes: history.changes,
    edition: state.edition + 1,
    loading: false,
    loadError: null,
    ended: null,
    // The history may have come between the message and its reply.
    checkAt: live ? 0 : state.checkAt,
  };
}

/** The message that the live turn answers, as the server would name it. */
function promptOf(turns: Turn[], live: Turn): SessionState['userMessage'] {
  const before = turns.slice(
    0,
    turns.findLastIndex(({ id }) => id === live.id),
  );
  const prompt = before.findLast(({ role }) => role === 'user');
  return prompt && { content: prompt.text, timestamp: prompt.sentAt };
}

/** The last turns as the phone kept them, until the server's come. */
export const recalled = (state: ChatState, turns: Turn[]): ChatState =>
  (state.loading || state.loadError !== null) && turns.length > 0
    ? { ...state, loading: false, turns: [...turns, ...state.turns] }
    : state;

export const outdated = (state: ChatState, checkAt: number | null = 0): ChatState =>
  state.sessionId ? { ...state, checkAt } : state;

// Single turns

export function changedTurn(state: ChatState, id: string, change: (turn: Turn) => Turn): ChatState {
  if (liveTurn(state.doing)?.id === id) return changedLive(state, change);
  const turn = state.turns.find((candidate) => candidate.id === id);
  return turn ? { ...state, turns: withTurn(state.turns, change(turn)) } : state;
}

/** A message has reached the run that goes on. Where exactly the run read it, the server's history will tell. */
export function steered(state: ChatState, runId: string, text: string): ChatState {
  const id = `sx:${runId}:${text}`;
  if (state.turns.some((turn) => turn.id === id)) return state;
  return { ...state, turns: [...state.turns, { ...userTurn(text), id }], checkAt: 0 };
}

export const changedLive = (state: ChatState, change: (live: Turn) => Turn): ChatState =>
  'live' in state.doing ? { ...state, doing: { ...state.doing, live: change(state.doing.live) } } : state;

/** The last run was cut off, and is to go on; or that didn't work out. */
export function resumed(state: ChatState, isResumed: boolean): ChatState {
  const last = state.turns.at(-1);
  if (last?.role !== 'assistant' || last.notice !== 'interrupted') return state;
  const { resumed: _, ...turn } = last;
  const next: Turn = isResumed ? { ...turn, status: 'done', resumed: true } : { ...turn, status: 'error' };
  return { ...state, turns: withTurn(state.turns, next) };
}

/** The server has taken the conversation back to before that message. */
export function rewound(state: ChatState, turnId: string): ChatState {
  return { ...state, turns: messagesBefore(state.turns, turnId), doing: IDLE, edition: state.edition + 1 };
}
