// One chat as its engine knows it, and the steps from one state to the next. A step that doesn't fit what the chat is
// doing changes nothing: whoever comes too late does no harm.

import { messagesBefore } from '@ruvo/client/transcript/edit-message';
import type { ChangeRecord } from '@ruvo/client/transcript/file-changes';
import type { LiveRun } from '@ruvo/client/transcript/read-history';
import type { Turn } from '@ruvo/client/transcript/turns';
import type { StudyPlace } from '#/features/chat/chat-slots';
import { draftKey } from '#/state/outbox/drafts';
import type { Opening, OutboxEntry } from '#/state/outbox/outbox-rules';

/** A reply that is awaited. Exactly as long there is a live turn. */
interface Reply extends LiveRun {
  /** Null until its run has said something. */
  runId: string | null;
  /** The user wants it to end. */
  stopping: boolean;
}

type Doing =
  | { is: 'idle' }
  /** Asks the server what it knows of the chat. A message that is typed meanwhile doesn't wait for that. */
  | { is: 'looking' }
  /** The same, and nobody hears the reply that is awaited. */
  | ({ is: 'missing' } & Reply)
  /** Has the server change the conversation, or tell what became of a message. Nothing else begins before that. */
  | { is: 'changing' }
  /** The server doesn't have the message yet. */
  | ({ is: 'sending' } & Reply)
  /** The reply to that message arrives. */
  | ({ is: 'streaming'; lastSeq: number } & Reply)
  /** The chat's run began elsewhere, or before the chat was opened. `behind`: what it said before is still on its way. */
  | ({ is: 'following'; device: string; behind: boolean; late?: true } & Reply)
  /** No screen shows the chat any more, or its account has ended. */
  | { is: 'closed' };

export interface ChatState {
  /** Null while the chat doesn't exist on the server. */
  sessionId: string | null;
  doing: Doing;
  /** The conversation, with the live turn as it was at the last display frame. */
  turns: Turn[];
  /** The chat's messages in the outbox, in the order in which they go out. */
  waiting: OutboxEntry[];
  changes: ChangeRecord[];
  /** When they were asked for, by the clock that nobody sets. */
  changesAskedAt: number;
  loading: boolean;
  loadError: string | null;
  /** What the last failed action has to say. */
  error: string | null;
  /** The last of these that holds only as long as a run goes on. */
  hindrance: string | null;

  /** What was chosen here for the chat and the server may not know: nothing is posted before it does. */
  opening: Opening | null;
  /** What it is about. */
  place: StudyPlace;
  /** The message that went out last from here, as it was written. */
  lastSent: OutboxEntry | null;
  /** A message typed while nothing was in its way. If a run is after all, it goes back to its writer. */
  typed: string | null;

  // How far the conversation is known to be the server's.
  /** When to read it anew; null while nothing can have been missed. */
  checkAt: number | null;
  /** Counts how often the server was asked for the conversation, or took it back. */
  looks: number;
  /** The latest of these that shows: what was asked for before is outdated. */
  edition: number;
  /** The server's id of the message that was rewritten last. */
  takenBack: string | null;
  /** The last run that needs no look any more. */
  seenRun: string | null;
  /** The end of the last run, if this phone was told of it: the server's record of it may come later. */
  ended: Turn | null;
}

export const IDLE: Doing = { is: 'idle' };

/** The draft with which the chat begins, and for which comes what is put into its composer. */
export const unsentIn = ({ sessionId, place }: ChatState): string => draftKey(sessionId, place);

/** Nothing goes on that a person would have to wait for. */
export const isFree = ({ doing }: ChatState): boolean => doing.is === 'idle' || doing.is === 'looking';

/** What the server refused or couldn't tell is asked for again after this time. */
export const RETRY_MS = 10_000;

export const newChatState = (): ChatState => ({
  sessionId: null,
  doing: IDLE,
  turns: [],
  waiting: [],
  changes: [],
  changesAskedAt: 0,
  loading: false,
  loadError: null,
  error: null,
  hindrance: null,
  opening: null,
  place: {},
  lastSent: null,
  typed: null,
  checkAt: null,
  looks: 0,
  edition: 0,
  takenBack: null,
  seenRun: null,
  ended: null,
});

export const replyOf = (doing: Doing): Reply | null => ('live' in doing ? doing : null);
/** Whether it is known what the reply answers, and so where it stands in the conversation. */
export const isPlaced = (doing: Doing): boolean =>
  (replyOf(doing)?.start ?? replyOf(doing)?.messageId) !== undefined;
export const liveTurn = (doing: Doing): Turn | null => replyOf(doing)?.live ?? null;

/** Nobody waits longer for a run that was found than this. */
export const LATE_MS = 2000;

export const late = (state: ChatState): ChatState =>
  state.doing.is === 'following' ? { ...state, doing: { ...state.doing, late: true } } : state;

/**
 * The run that was found shows once all that stands above its end is there: a question in it would move away from under a
 * finger.
 */
export const isArriving = ({ doing, loading }: ChatState): boolean =>
  doing.is === 'following' && !doing.late && (doing.behind || loading);

/** The turn in the place of the one with its id. */
export function withTurn(turns: Turn[], turn: Turn): Turn[] {
  const at = turns.findLastIndex(({ id }) => id === turn.id);
  if (at === -1 || turns[at] === turn) return turns;
  const next = turns.slice();
  next[at] = turn;
  return next;
}

/** `seenRun`: the run that the chat list speaks of. */
export function looking(state: ChatState, seenRun: string | null): ChatState {
  const reply = replyOf(state.doing);
  return {
    ...state,
    typed: reply ? null : state.typed,
    doing: reply ? { ...reply, is: 'missing' } : { is: 'looking' },
    checkAt: null,
    seenRun: seenRun ?? state.seenRun,
  };
}

export const changing = (state: ChatState): ChatState => ({
  ...state,
  error: null,
  ended: null,
  doing: { is: 'changing' },
});

/** A run is in the way of what was wanted. */
export const hindered = (state: ChatState, error: string): ChatState => ({
  ...state,
  error,
  hindrance: error,
});

/** No run is in the way any more. */
export const unhindered = (state: ChatState): ChatState =>
  state.error === state.hindrance ? { ...state, error: null } : state;

export const idle = (state: ChatState): ChatState => ({ ...state, doing: IDLE });
export const closed = (state: ChatState): ChatState => ({ ...state, doing: { is: 'closed' } });

/** The last turns as the phone kept them, until the server's come. */
export const recalled = (state: ChatState, turns: Turn[]): ChatState =>
  (state.loading || state.loadError !== null) && turns.length > 0
    ? { ...state, loading: false, turns: [...turns, ...state.turns] }
    : state;

export const outdated = (state: ChatState, checkAt: number | null = 0): ChatState =>
  state.sessionId ? { ...state, checkAt } : state;

export function changedTurn(state: ChatState, id: string, change: (turn: Turn) => Turn): ChatState {
  if (liveTurn(state.doing)?.id === id) return changedLive(state, change);
  const turn = state.turns.find((candidate) => candidate.id === id);
  return turn ? { ...state, turns: withTurn(state.turns, change(turn)) } : state;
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

/** The server has nothing that could go on: the last message can only be sent again. */
export function notCutOff(state: ChatState): ChatState {
  const last = state.turns.at(-1);
  if (last?.notice !== 'interrupted') return state;
  const { notice, stopCause, ...turn } = last;
  return { ...state, ended: null, turns: withTurn(state.turns, turn) };
}

/** The screen shows what no answer can hold that was asked for before. */
export const renewed = (state: ChatState): ChatState => ({
  ...state,
  looks: state.looks + 1,
  edition: state.looks + 1,
});

/**
 * The server has taken the conversation back to before that message. If it may have done so long ago, only those go with it that
 * were `behind` it then: others were written since.
 */
export function rewound(
  state: ChatState,
  turnId: string,
  storedId: string,
  behind = Number.POSITIVE_INFINITY,
): ChatState {
  const { turns } = state;
  const before = messagesBefore(turns, turnId);
  const later = turns.slice(before.length + 1).filter(({ role, steered }) => role === 'user' && !steered);
  const next = later[behind];
  return {
    ...renewed(state),
    turns: next ? [...before, ...turns.slice(turns.indexOf(next))] : before,
    takenBack: storedId,
  };
}
