// The approvals on a turn: asked by the run, answered here, elsewhere, by the review mode or by a countdown.

import { isText, type JsonRecord } from '@ruvo/protocol/values/json-record';
import type { ChatApproval, StoredApproval } from '../chats/chat-events';
import { sameOr } from './same-or';
import type { ApprovalState, Turn, TurnApproval } from './turns';

/** The countdown in seconds when the server names none. */
const TIMER_S = 20;

type Key = Pick<ChatApproval, 'runId' | 'requestId'>;

const isSame = (a: Key, b: Key) => a.runId === b.runId && a.requestId === b.requestId;

/**
 * Tells a question from all others. A run may ask the next one under the ids of the last, or without any: an answer
 * that was begun for one must never reach the other.
 */
export const questionKey = ({ runId, requestId, generation, command, description }: ChatApproval) =>
  JSON.stringify([runId, requestId, generation, command, description]);

export const isOpen = ({ state }: ApprovalState) => state === 'pending' || state === 'sending';

/** An open question gives way to the next one with its ids: the answer would go to that. */
export function askApproval(turn: Turn, approval: ChatApproval | undefined): Turn {
  if (!approval) return turn;
  const { approvals = [] } = turn;
  const key = questionKey(approval);
  const known = approvals.find((other) => questionKey(other) === key);
  // Without an id, what was answered can be asked once more.
  if (known && (approval.requestId || isOpen(known))) return turn;
  const others = approvals.filter((other) => other !== known && !(isOpen(other) && isSame(other, approval)));
  return { ...turn, approvals: [...others, { ...approval, state: 'pending' }] };
}

export function answerApproval(turn: Turn, body: JsonRecord): Turn {
  const runId = String(body.run_id ?? '');
  const requestId = isText(body.request_id) ? body.request_id : null;
  const answered = turn.approvals?.find(
    (approval) =>
      isOpen(approval) && approval.runId === runId && (!requestId || approval.requestId === requestId),
  );
  return answered ? changeApproval(turn, answered, answerState(body)) : turn;
}

export function expireApproval(turn: Turn, body: JsonRecord): Turn {
  const key = {
    runId: String(body.run_id ?? ''),
    requestId: isText(body.request_id) ? body.request_id : null,
  };
  const expired = turn.approvals?.find((approval) => isOpen(approval) && isSame(approval, key));
  return expired && key.requestId ? changeApproval(turn, expired, { state: 'expired' }) : turn;
}

function answerState({ choice, via, after_s }: JsonRecord): ApprovalState {
  const scope = choice === 'session' ? ({ scope: 'session' } as const) : {};
  if (choice === 'deny') return { state: 'denied' };
  if (via === 'auto') return { state: 'auto', ...scope };
  if (via === 'timer') {
    return { state: 'timer', timerAfter: typeof after_s === 'number' ? after_s : TIMER_S, ...scope };
  }
  return { state: choice === 'always' ? 'always' : 'approved', ...scope };
}

/** What came of the user's own answer; null when the question was answered, and nobody can tell how. */
export type TappedResult = { ok: true } | { ok: null } | { ok: false; answered?: Answer };

/** What the user's own tap came to: the server may have taken another answer before. */
export function tappedOutcome(choice: string, result: TappedResult): ApprovalState {
  if (result.ok === null) return { state: 'answered' };
  const answer: Answer | undefined = result.ok ? { choice } : result.answered;
  if (!answer) return { state: 'expired' };
  const { via, afterS } = answer;
  const state = approvalOutcome(answer.choice, true);
  if (state === 'denied') return { state };
  if (via === 'timer') return { state: via, timerAfter: afterS || TIMER_S };
  return { state: via === 'auto' ? via : state, ...(answer.choice === 'session' && { scope: 'session' }) };
}

interface Answer {
  choice: string;
  via?: string | null;
  afterS?: number | null;
}

/** The same, as the server has noted it: whoever gave it, it is what the user wanted if it says so. */
export const notedResult = (choice: string, answered: Answer): TappedResult =>
  !answered.via && answered.choice === choice ? { ok: true } : { ok: false, answered };

export function approvalOutcome(choice: string, ok: boolean): ApprovalState['state'] {
  if (!ok) return 'expired';
  if (choice === 'deny') return 'denied';
  return choice === 'always' ? 'always' : 'approved';
}

export function setApproval(
  turn: Turn,
  approval: ChatApproval,
  state: ApprovalState['state'],
  scope?: ApprovalState['scope'],
  timerAfter?: number,
): Turn {
  const key = questionKey(approval);
  const known = turn.approvals?.find((other) => questionKey(other) === key);
  const change = { state, ...(scope && { scope }), ...(timerAfter && { timerAfter }) };
  return known ? changeApproval(turn, known, change) : turn;
}

function changeApproval(turn: Turn, changed: TurnApproval, change: ApprovalState): Turn {
  const approvals = turn.approvals?.map((approval) =>
    approval === changed ? sameOr(approval, { ...approval, ...change }) : approval,
  );
  return approvals?.some((approval, index) => approval !== turn.approvals?.[index])
    ? { ...turn, approvals }
    : turn;
}

/** What the server's record says became of a question; null while it is open, as its run will tell. */
function recordedState({ answer, expired }: StoredApproval): ApprovalState | null {
  if (answer) return answerState({ ...answer, after_s: answer.afterS });
  return expired ? { state: 'expired' } : null;
}

/** The history's turns with the questions that were settled in them, on whichever device. All these times are the server's. */
export function withSettled(turns: Turn[], records: StoredApproval[]): Turn[] {
  const settled = new Map<Turn, TurnApproval[]>();
  for (const record of records) {
    const state = recordedState(record);
    const place = turns.findLastIndex(
      ({ sentAt, startedAt = Number.POSITIVE_INFINITY }) => (sentAt ?? startedAt) <= record.at,
    );
    // The answer may have been stored only when it was finished.
    const turn = turns.slice(Math.max(place, 0), place + 2).find(({ role }) => role === 'assistant');
    if (state && turn) settled.set(turn, [...(settled.get(turn) ?? []), { ...record.approval, ...state }]);
  }
  return settled.size === 0
    ? turns
    : turns.map((turn) => (settled.has(turn) ? { ...turn, approvals: settled.get(turn) } : turn));
}

const isVague = ({ state }: ApprovalState) => state === 'expired' || state === 'answered';

/** What was seen on the screen, with what only the server has heard. */
export function joinSettled(seen: TurnApproval[], told: TurnApproval[] = []): TurnApproval[] {
  const isKnown = (approval: TurnApproval) => seen.some((other) => isSame(other, approval));
  return [
    ...seen.map((one) => (isVague(one) && told.find((other) => isSame(other, one))) || one),
    ...told.filter((approval) => !isKnown(approval)),
  ];
}

/**
 * When a run ends, nobody waits for an answer to its approvals any more. Open ones of its helpers disappear from the
 * turn: the helpers' own view still shows them.
 */
export function closeApprovals(approvals: TurnApproval[]): TurnApproval[] | undefined {
  if (!approvals.some(isOpen)) return approvals;
  const closed = approvals
    .filter((approval) => !(approval.helper && isOpen(approval)))
    .map((approval): TurnApproval => (isOpen(approval) ? { ...approval, state: 'expired' } : approval));
  return closed.length > 0 ? closed : undefined;
}
