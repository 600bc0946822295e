// The one place that decides what a chat's history may replace on the screen. It may come from a copy that is older than
// what people have seen, or from a server in trouble. So it replaces what it holds, and what only this phone knows gives
// way once the history has gone on without it.

import { recordOf } from '@ruvo/protocol/values/json-record';
import type { StoredApproval } from '../chats/chat-events';
import { withSettled } from './approval-answers';
import { deviceOf, type RunStart, visiblePrompt } from './followed-run';
import { isSteerRow } from './injected-rows';
import { keepEndings, knownTurns, mergeTurns } from './merge-turns';
import { sameOr } from './same-or';
import { holdsLines } from './steering';
import { messagesToTurns } from './stored-turns';
import { isLater, isSameTime, stampMs } from './tool-calls';
import type { MessageRow, RunOutcome, Turn } from './turns';
import { isElsewhere, isSameMessage, readMessage } from './user-message';

interface History {
  messages: MessageRow[];
  runs: RunOutcome[];
  lacksRuns?: boolean;
  approvals?: StoredApproval[];
}

/** The run that goes on here. */
export interface LiveRun {
  live: Turn;
  /** The turn that it answers, when that was written here. */
  messageId?: string;
  /** How it began, as soon as the server says so. */
  start?: RunStart;
  /** Nobody hears it: the chat may have gone on since. */
  missing?: boolean;
}

interface Known {
  run?: LiveRun | null;
  /** A run goes on, whether or not it is followed here. */
  running: boolean;
  /** The turn of the run that ended last, when its end was heard here. */
  ended?: Turn | null;
  /** The screen has shown the same for so long that no copy is older. */
  settled?: boolean;
}

export function readHistory(
  shown: Turn[],
  { messages, runs, lacksRuns, approvals = [] }: History,
  { run, running, ended, settled: isSettled = false }: Known,
): Turn[] {
  // Without a single row, the server is more likely in trouble than the chat empty.
  const settled = isSettled && messages.length > 0;
  const merged = (turns: Turn[], rows: MessageRow[]) => {
    // What the live run asked, its own turn tells.
    const until = run ? stampMs(run.start?.ts) : null;
    const earlier = approvals.filter(({ at }) => until === null || at < until);
    const read = withSettled(messagesToTurns(rows, runs, { running }), earlier);
    const stored = lacksRuns ? keepEndings(turns, read) : read;
    if (settled) return mergeTurns(turns, withStored(turns, stored, { settled }), ended);
    const newer = newerThan(turns, rows);
    const older = turns.slice(0, turns.length - newer.length);
    return mergeTurns(turns, withStored(older, stored, { newer }), ended);
  };
  if (!run) return merged(shown, messages);

  const at = shown.findIndex(({ id }) => id === run.live.id);
  const isAnswer = run.messageId !== undefined || (run.start && visiblePrompt(run.start));
  const before = shown[at - 1];
  const message = isAnswer && before?.role === 'user' && !before.steered ? before : undefined;
  // One that the screen has already is another message, whatever it says.
  const known = new Set(shown.slice(0, at).map((turn) => (turn === message ? undefined : turn.storedId)));
  const { earlier, prompt } = beforeRun(messages, run, message, known);
  const told = new Set(messages.slice(earlier.length).map(({ id }) => String(id)));
  // A message that the history lacks must not be taken for an earlier one of the same words.
  const others = shown
    .slice(0, at)
    .filter((turn) => (prompt || turn !== message) && !told.has(turn.storedId ?? ''));
  const turns = merged(others, earlier);
  // It may have found its place further up, by its id on the server.
  const isMessage = ({ id, storedId }: Turn) =>
    id === message?.id || (prompt !== undefined && storedId === String(prompt.id));
  const isThere = !message || turns.some(isMessage);
  const since = withoutEarlier(shown.slice(at), turns, shown);
  return sameOr(shown, [...turns, ...(isThere ? [] : [message]), ...since]);
}

/** Without messages that seemed to come after the run, and that the history has just told before it. */
function withoutEarlier(since: Turn[], turns: Turn[], shown: Turn[]): Turn[] {
  const known = new Set(shown.map(({ storedId }) => storedId));
  const news = turns.filter(({ role, storedId }) => role === 'user' && !known.has(storedId));
  return since.filter((turn) => {
    const isTold = (other: Turn) =>
      !other.steered === !turn.steered &&
      isSameMessage(other, turn) &&
      !isElsewhere(other.fromDevice, turn.fromDevice);
    const place = turn.role === 'user' && !turn.storedId ? news.findIndex(isTold) : -1;
    if (place !== -1) news.splice(place, 1);
    return place === -1;
  });
}

/** Whether the screen has something that the history lacks: then it may soon tell more. */
export function isAhead(turns: Turn[], rows: MessageRow[]): boolean {
  const ids = new Set(rows.map(({ id }) => String(id)));
  return turns.some(({ storedId, status }) => status === 'done' && !ids.has(storedId ?? ''));
}

/** The rows up to the message that began the run, and that one if they have it: the live turn tells the others, and more. */
function beforeRun(
  rows: MessageRow[],
  { start = {}, missing }: LiveRun,
  message: Turn | undefined,
  known: Set<string | undefined>,
): { earlier: MessageRow[]; prompt?: MessageRow } {
  const { id } = recordOf(start.user_message);
  const named = id == null ? -1 : rows.findLastIndex((row) => String(row.id) === String(id));
  if (named !== -1) return { earlier: rows.slice(0, named + 1), prompt: rows[named] };
  const isMessage = (row: MessageRow) =>
    message !== undefined &&
    !known.has(String(row.id)) &&
    !isElsewhere(message.fromDevice, deviceOf({ user_message: row })) &&
    isSameMessage(message, readMessage(row.content));
  // Both times are the server's.
  const at = stampMs(start.ts);
  if (at !== null) {
    const timeOf = ({ timestamp }: MessageRow) => stampMs(timestamp) ?? at;
    const earlier = rows.filter((row) => !isLater(timeOf(row), at));
    return { earlier, prompt: earlier.find((row) => isSameTime(timeOf(row), at) && isMessage(row)) };
  }
  const place = rows.findLastIndex(
    (row) => row.role === 'user' && !isSteerRow(row) && (!missing || isMessage(row)),
  );
  const prompt = rows[place];
  return prompt && isMessage(prompt) ? { earlier: rows.slice(0, place + 1), prompt } : { earlier: rows };
}

/** What the history can't hold yet. All these times are the server's. */
function newerThan(turns: Turn[], rows: MessageRow[]): Turn[] {
  const last = Math.max(...rows.map(({ timestamp }) => stampMs(timestamp) ?? Number.POSITIVE_INFINITY));
  const from = turns.findIndex(({ runAt, storedId, sentAt }, place) => {
    // What answers the last row stays with it, unless people don't see that row.
    if (runAt !== undefined) {
      const { sentAt: before = 0 } = turns[place - 1] ?? {};
      return isLater(runAt, last) || (isSameTime(runAt, last) && !isSameTime(before, last));
    }
    return storedId && sentAt !== undefined && isLater(sentAt, last);
  });
  if (from === -1) return [];
  // So is the message that the run answers, though it may have no name yet.
  const [before, { runAt = 0 } = {}] = turns.slice(Math.max(0, from - 1));
  const isBegun = from > 0 && before?.role === 'user' && !before.storedId && isLater(runAt, last);
  return turns.slice(isBegun ? from - 1 : from);
}

/** A message and everything that was answered to it, and told to its run. Nobody wrote what begins without one. */
interface Exchange {
  message?: Turn;
  answers: Turn[];
}

function exchangesOf(turns: Turn[]): Exchange[] {
  const exchanges: Exchange[] = [{ answers: [] }];
  for (const turn of turns) {
    if (turn.role === 'user' && !turn.steered) exchanges.push({ message: turn, answers: [] });
    else exchanges.at(-1)?.answers.push(turn);
  }
  return exchanges;
}

function withStored(
  shown: Turn[],
  stored: Turn[],
  { newer = [], settled = false }: { newer?: Turn[]; settled?: boolean },
): Turn[] {
  const known = knownTurns(shown, stored);
  const [seen, told] = [exchangesOf(shown), exchangesOf(stored)];
  const placeOf = new Map(seen.map(({ message }, place) => [message, place]));
  const partners = new Map(stored.map((turn, index) => [turn, known[index]]));
  const places = told.map(({ message }) => {
    const partner = message && partners.get(message);
    return message && !partner ? -1 : (placeOf.get(partner) ?? -1);
  });
  // It may have stood behind another message, until the history told of the one between them.
  const isTold = (turn: Turn) =>
    turn.text !== '' && stored.some((other) => wordsOf([other]).startsWith(wordsOf([turn])));
  const merged = told.map(({ message, answers }, index) => {
    const before = seen[places[index] ?? -1]?.answers ?? [];
    const isLast = index === told.length - 1;
    if (isLast && !settled && lacks(answers, before)) return { message, answers: before };
    if (answers.length > 0 || !message) return { message, answers };
    return { message, answers: before.filter((turn) => isEnding(turn) && !isTold(turn)) };
  });
  // If not, it tells what came before all that the screen shows.
  const isLater = seen.some(({ message }) => message?.storedId);
  const hasGoneOn = places.at(-1) === -1 && isLater;
  const since = hasGoneOn ? [] : seen.slice(Math.max(...places) + 1);
  const kept = [...since, ...exchangesOf(newer)].filter(({ message, answers }) => {
    // One that was answered had arrived there, even if the server never named it.
    const hasArrived = message && (message.storedId || message.told || answers.some(isHeard));
    if (settled && hasArrived) return false;
    const isNewer = answers.some((turn) => turn.runAt !== undefined && newer.includes(turn));
    if (message?.storedId || isNewer) return true;
    // It was sent long ago, and stood last here because nobody knew that it had arrived.
    const isOld = answers.some(({ runAt }) => runAt !== undefined);
    return !told.some((other, index) => (isOld || places[index] === -1) && saysSame(other.message, message));
  });
  return [...merged, ...kept].flatMap(({ message, answers }) => (message ? [message, ...answers] : answers));
}

/** Why a message has no answer. */
const isEnding = ({ role, status }: Turn) => role === 'assistant' && status !== 'done';
const isHeard = ({ role, status }: Turn) => role === 'assistant' && status !== 'error';

const saysSame = (a?: Turn, b?: Turn) => a !== undefined && b !== undefined && isSameMessage(a, b);

/** Whether the history, at its end, has less of an answer than people have seen. */
function lacks(told: Turn[], seen: Turn[]): boolean {
  if (told.length === 0) return seen.some((turn) => turn.text || turn.steps.length > 0 || isEnding(turn));
  // It has held the answer before, and knows by now only how that ended.
  const isGone = ({ storedId }: Turn) => storedId && !told.some((turn) => turn.storedId === storedId);
  if (seen.some(isGone)) return true;
  // An answer that was cut off, and then went on, may go on. And how it ended may be told before its last words.
  const { status, notice, stopReason, text } = told.at(-1) ?? {};
  const isSettled = text !== '' && (status === 'error' || notice || stopReason?.kind === 'user');
  const [toldText, seenText] = [wordsOf(told), wordsOf(seen)];
  const isUntold = (turn: Turn) => turn.steered && !told.some(({ text }) => holdsLines(text, turn.text));
  const isMore = seenText.length > toldText.length || seen.some(isUntold);
  return !isSettled && isMore && seenText.startsWith(toldText);
}

const wordsOf = (answers: Turn[]) =>
  answers.map(({ role, text }) => (role === 'assistant' ? text.replace(/\s+/g, '') : '')).join('');
