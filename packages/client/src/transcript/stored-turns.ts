// Rebuilds a chat's turns from its stored rows: the same turns that its runs made while they were followed
// live.

import { isRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { hasVisibleWork } from './end-turn';
import { injectedUserRows } from './injected-rows';
import { gapAfter } from './live-text';
import { markContext } from './mark-context';
import {
  endedWithAnswer,
  isContextFull,
  isEmptyReply,
  isFalseFailure,
  isInternalPrompt,
  isInterruptStandIn,
  isOwnPrompt,
  isResumePrompt,
  stopReasonOf,
  turnNoticeOf,
} from './markers';
import { newId } from './new-id';
import { emptyAnswer } from './new-turns';
import { pairOutcomes } from './pair-runs';
import { CONTEXT_FULL_CODE } from './run-end';
import { readOutcomes } from './run-outcomes';
import { contentText, joinedText, stampMs, thinkingFrom } from './tool-calls';
import { applyOutcome, type StepBuilder, settleStored, storedSteps } from './tool-outcomes';
import type { MessageRow, RunOutcome, Turn } from './turns';
import { messageFields, readMessage } from './user-message';

/** The rows between two messages of the user. */
interface Answer {
  rows: MessageRow[];
  /** The row that says why the turn was not finished. */
  notice?: MessageRow;
  /** How the run ended, where the server recorded it. */
  outcome?: RunOutcome;
  /** The run still goes on, or went on after these rows. */
  running: boolean;
  unasked?: boolean;
}

/** The records of runs that ended well, or not yet, tell nothing new. */
const UNEVENTFUL = new Set(['completed', 'running', 'waiting_for_approval']);

/** `running`: the chat's run still goes on. */
export function messagesToTurns(
  messages: MessageRow[],
  outcomes: RunOutcome[] = [],
  { running = false }: { running?: boolean } = {},
): Turn[] {
  const rows = messages.filter(isRecord);
  const injected = injectedUserRows(rows);
  const runs = pairOutcomes(rows, readOutcomes(outcomes));
  const lastPrompt = rows.findLastIndex(
    (row, position) => row.role === 'user' && (injected.get(position)?.as ?? 'user') === 'user',
  );
  const turns: Turn[] = [];
  let answer: Answer = { rows: [], running: running && lastPrompt === -1 };
  // A notice right after a message to the assistant's team is about that message, not about the chat.
  let dropNotice = false;

  /**
   * Ends the answer so far and begins the next one behind that row. Behind the user's last message it is the answer
   * of the run that still goes on, if there is one.
   */
  const startAnswer = (position: number, outcome?: RunOutcome) => {
    const turn = answerTurn(answer);
    if (turn) turns.push(turn);
    answer = { rows: [], outcome, running: running && position >= lastPrompt };
  };

  rows.forEach((row, position) => {
    if (row.display_kind === 'hidden') return;
    const injection = injected.get(position);
    const notice = turnNoticeOf(row);
    const isDropped = notice && dropNotice;
    if (!injection) dropNotice = false;
    if (isDropped || injection?.as === 'hidden') return;
    if (notice) {
      answer.notice = row;
      startAnswer(position);
    } else if (injection?.as === 'team') {
      startAnswer(position);
      dropNotice = true;
    } else if (row.role === 'user') {
      const isSteering = injection !== undefined;
      const outcome = isSteering ? answer.outcome : runs.get(position);
      // A steering message cuts the answer of its run in two. How the run ended belongs to the second part.
      if (isSteering) answer = { ...answer, outcome: undefined, running: true };
      startAnswer(position, outcome && !UNEVENTFUL.has(outcome.state) ? outcome : undefined);
      answer.unasked = !isSteering && isOwnPrompt(joinedText(row.content));
      addMessage(turns, row, injection?.text);
    } else if (row.role === 'assistant' || row.role === 'tool') {
      answer.rows.push(row);
    }
  });
  startAnswer(rows.length);
  return markContext(turns, rows);
}

const idOf = ({ id }: MessageRow) => (id == null ? undefined : String(id));
const timeOf = (row?: MessageRow) => stampMs(row?.timestamp) ?? undefined;

/** `steering`: what it says when it was for the run that went on. */
function addMessage(turns: Turn[], row: MessageRow, steering?: string): void {
  const message = readMessage(steering ?? row.content);
  const { text } = message;
  if (isInternalPrompt(text)) {
    if (isResumePrompt(text)) resumeLast(turns, row);
    return;
  }
  const storedId = idOf(row);
  turns.push({
    id: storedId ?? newId('u'),
    storedId,
    role: 'user',
    text,
    steps: [],
    status: 'done',
    sentAt: timeOf(row),
    ...messageFields(message, recordOf(row.ruvo_origin).deviceId),
    ...(steering !== undefined && { steered: true }),
  });
}

/** The run that follows picks up the turn that was cut off. */
function resumeLast(turns: Turn[], row: MessageRow): void {
  const last = turns.at(-1)?.role === 'assistant' ? turns.pop() : undefined;
  turns.push({ ...(last ?? emptyAnswer(idOf(row))), status: 'done', notice: 'interrupted', resumed: true });
}

function answerTurn({ rows, notice, outcome: recorded, running, unasked }: Answer): Turn | undefined {
  const first = rows[0] ?? notice;
  if (!first && !recorded) return undefined;
  const said = readText(rows);
  const falseAlarm = recorded && isFalseFailure(recorded, said.text) && endedWithAnswer(rows);
  const storedId = first && idOf(first);
  const turn: Turn = {
    id: storedId ?? newId('a'),
    storedId,
    role: 'assistant',
    text: said.text,
    steps: storedSteps(rows, (row) => ({ startedAt: timeOf(row), textOffset: said.lengths.get(row) ?? 0 })),
    status: notice ? 'error' : 'done',
    startedAt: timeOf(first),
    endedAt: timeOf(notice) ?? said.endedAt,
    thinking: thinkingFrom(rows) || undefined,
    notice: notice && turnNoticeOf(notice),
    ...(unasked && { unasked }),
  };
  return recorded && !falseAlarm ? withOutcome(turn, recorded) : withoutOutcome(turn, rows, said, running);
}

interface Said {
  text: string;
  /** How long the text was after each row. */
  lengths: Map<MessageRow, number>;
  endedAt?: number;
  /** The model sent an empty answer. */
  nothing: boolean;
  interrupted: boolean;
}

function readText(rows: MessageRow[]): Said {
  const said: Said = { text: '', lengths: new Map(), nothing: false, interrupted: false };
  for (const row of rows) {
    if (row.role !== 'assistant') continue;
    const message = contentText(row.content);
    const calls = Array.isArray(row.tool_calls) && row.tool_calls.length > 0;
    const interrupted = isInterruptStandIn(message);
    if (!interrupted && !isEmptyReply(message)) said.text += gapAfter(said.text) + message;
    else if (!calls || message.trim() !== '') said.nothing = true;
    said.interrupted ||= interrupted;
    said.lengths.set(row, said.text.length);
    said.endedAt = timeOf(row) ?? said.endedAt;
  }
  return said;
}

/** Nobody recorded how the run ended: the rows tell. */
function withoutOutcome(turn: Turn, rows: MessageRow[], said: Said, running: boolean): Turn | undefined {
  const { endedAt, notice } = turn;
  const textLength = turn.text.length;
  const { calls, interrupted } = settleStored(turn.steps, { running, endedAt, textLength, transcript: rows });
  const settled = { ...turn, steps: calls };
  if (notice) return settled;
  if (said.nothing && turn.text === '' && !hasVisibleWork(settled)) return { ...settled, status: 'error' };
  if (interrupted || (said.interrupted && !running)) {
    const tools = rows.filter((row) => row.role === 'tool').map((row) => contentText(row.content));
    const stopReason = stopReasonOf(null, tools);
    return { ...settled, status: 'stopped', ...(stopReason && { stopReason }) };
  }
  return turn.text !== '' || calls.length > 0 ? settled : undefined;
}

function withOutcome(turn: Turn, outcome: RunOutcome): Turn {
  const { state, by, error, endedAt = turn.endedAt } = outcome;
  const build: StepBuilder = ({ callId, preview = null, startedAt = outcome.startedAt }, { name, args }) => ({
    id: newId('t'),
    name,
    args,
    preview,
    status: 'failed',
    stopped: true,
    startedAt,
    endedAt: endedAt ?? null,
    textOffset: turn.text.length,
    callId,
  });
  const ended = { ...turn, steps: applyOutcome(turn.steps, outcome, build), endedAt };
  if (state === 'cancelled') {
    return by === 'send_now'
      ? { ...ended, status: 'done' }
      : { ...ended, status: 'stopped', stopReason: { kind: 'user' } };
  }
  return {
    ...ended,
    status: 'error',
    ...(error && { error }),
    ...(state === 'interrupted' && { notice: turn.notice ?? 'interrupted' }),
    ...(state === 'failed' && isContextFull(null, error) && { errorCode: CONTEXT_FULL_CODE }),
  };
}
