// Shows a run that began elsewhere: its turn stands last, right behind the message that began it.

import { isRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { isInternalPrompt, isOwnPrompt, isResumePrompt } from './markers';
import { emptyAnswer, userTurn } from './new-turns';
import { sameOr } from './same-or';
import { holdsLines, plainLines } from './steering';
import { CLOCK_SLACK_MS, isSameTime, joinedText, stampMs } from './tool-calls';
import type { Turn } from './turns';
import { isElsewhere, messageFields, readMessage, type UserMessage } from './user-message';

/** What the server says of the beginning of a run, in the run's first event and in the state of its chat. */
export interface RunStart {
  /** The stored message that began it. */
  user_message?: unknown;
  ts?: unknown;
  origin_device?: unknown;
}

export function runStartOf(state: unknown): RunStart {
  const { userMessage } = recordOf(state);
  return { user_message: userMessage, ts: recordOf(userMessage).timestamp };
}

/** The answer, with what the beginning of its run tells of it. */
export function begunBy(turn: Turn, { ts, user_message }: RunStart): Turn {
  const isUnasked = isOwnPrompt(joinedText(recordOf(user_message).content));
  const runAt = stampMs(ts) ?? turn.runAt;
  return sameOr(turn, { ...turn, runAt, ...(isUnasked && { unasked: true }) });
}

/** The message that people see at the beginning of the run. The server begins some with a prompt of its own. */
export function visiblePrompt({ user_message }: RunStart): UserMessage | null {
  const message = readMessage(recordOf(user_message).content);
  const isBlank = message.text.trim() === '' && message.attachments.length === 0;
  return isBlank || isInternalPrompt(message.text) ? null : message;
}

/** Where the message was written, if the server says so. */
export function deviceOf({ user_message, origin_device }: RunStart): string | undefined {
  const device = origin_device ?? recordOf(recordOf(user_message).ruvo_origin).deviceId;
  return typeof device === 'string' && device !== '' ? device : undefined;
}

/** A message from here, with the name and time that the server gave it. */
export function namedBy(turn: Turn, start: RunStart): Turn {
  const { user_message, ts } = start;
  const { id } = recordOf(user_message);
  const fromDevice = turn.fromDevice ?? deviceOf(start);
  const named = turn.storedId
    ? {}
    : { ...(id != null && { storedId: String(id) }), sentAt: stampMs(ts) ?? turn.sentAt };
  return sameOr(turn, { ...turn, ...named, fromDevice });
}

export function alignRunStart(turns: Turn[], runTurnId: string, start: unknown): Turn[] {
  const at = turns.findIndex(({ id }) => id === runTurnId);
  const run = turns[at];
  const begun: RunStart = recordOf(start);
  if (!run || !isRecord(begun.user_message)) return turns;
  const [before, since] = [turns.slice(0, at), turns.slice(at + 1)];
  const prompt = visiblePrompt(begun);
  if (prompt) return sameOr(turns, promptedTurns([...before, ...since], run, prompt, begun, at - 1));
  const { text } = readMessage(begun.user_message.content);
  if (isResumePrompt(text)) return sameOr(turns, [...resumedTurns(before), run, ...since]);
  const earlier = isInternalPrompt(text) ? turnsBefore(before, stampMs(begun.ts)) : before;
  return sameOr(turns, [...earlier, run, ...since]);
}

/** The run resumes a turn that was cut off. */
function resumedTurns(turns: Turn[]): Turn[] {
  const from = turns.findLastIndex(({ role }) => role === 'user') + 1;
  const cut = turns.findLastIndex(({ resumed, notice }) => resumed || notice === 'interrupted');
  const position = cut >= from ? cut : Math.max(from, turns.length - 1);
  const turn = turns[position] ?? emptyAnswer();
  return [...turns.slice(0, position), { ...turn, status: 'done', notice: 'interrupted', resumed: true }];
}

/**
 * The turns without those that a reload has already made from this very run. Answers that were followed here have
 * the times of this phone's clock, which says nothing about the server's.
 */
function turnsBefore(turns: Turn[], at: number | null): Turn[] {
  if (at === null) return turns;
  const earlier = ({ id, storedId, startedAt }: Turn) =>
    id !== storedId || startedAt === undefined || startedAt < at;
  return turns.slice(0, turns.findLastIndex((turn) => turn.role === 'user' || earlier(turn)) + 1);
}

/** What the run was told since stays behind it, and so does whatever was written later. */
function promptedTurns(
  turns: Turn[],
  run: Turn,
  message: UserMessage,
  start: RunStart,
  before: number,
): Turn[] {
  const position = positionOfPrompt(turns, message, start, before);
  const prompt = turns[position];
  if (!prompt) {
    const added: Turn = { ...userTurn(message.text), ...messageFields(message, null), told: true };
    return [...turns.slice(0, before + 1), namedBy(added, start), run, ...turns.slice(before + 1)];
  }
  const since = turns.slice(position + 1);
  const next = since.findIndex(({ role, steered }) => role === 'user' && !steered);
  const kept = since.filter(({ steered }, index) => steered || (next !== -1 && index >= next));
  return [...turns.slice(0, position), namedBy(prompt, start), run, ...kept];
}

/**
 * Where the message that began the run stands, by its name, or else by its words: last, or `before` the run already. -1
 * when the screen lacks it.
 */
function positionOfPrompt(turns: Turn[], message: UserMessage, start: RunStart, before: number): number {
  const { user_message, ts } = start;
  const { id } = recordOf(user_message);
  const named = id == null ? -1 : turns.findLastIndex(({ storedId }) => storedId === String(id));
  if (named !== -1) return named;
  const isPrompt = (turn?: Turn) =>
    turn?.role === 'user' &&
    !turn.steered &&
    saysSame(turn, message) &&
    !isElsewhere(turn.fromDevice, deviceOf(start));
  const position = isPrompt(turns[before]) ? before : turns.findLastIndex(isPrompt);
  const last = turns[position];
  if (!last) return -1;
  // Known from a run itself, it has the time that the server gave it.
  const time = stampMs(ts);
  if (last.told && time !== null) return isSameTime(last.sentAt ?? 0, time) ? position : -1;
  // One that waited here for long is as old as it is: it is known by having no other answer.
  const later = turns.slice(position + 1);
  const next = later.findIndex(({ role, steered }) => role === 'user' && !steered);
  const isAnswered = later
    .slice(0, next === -1 ? undefined : next)
    .some(({ role, status }) => role !== 'user' && status === 'done');
  if (!last.storedId) return isAnswered ? -1 : position;
  const [sentAt, at] = [last.sentAt ?? Number.POSITIVE_INFINITY, stampMs(ts) ?? 0];
  const isPast = later.some(
    (turn) => turn.role === 'user' && !turn.steered && turn.storedId && (turn.sentAt ?? at) < at,
  );
  return id == null && !isPast && sentAt >= at - CLOCK_SLACK_MS ? position : -1;
}

/** Whether the turn is a message of these words, or without any, of these files. */
function saysSame(turn: Turn, { text, attachments }: UserMessage): boolean {
  const [shown, said] = [plainLines(turn.text), plainLines(text)];
  // Lines may have been put around it, but "ok" is no part of "Is that ok?".
  if (said !== '') return holdsLines(shown, said) || holdsLines(said, shown);
  return shown === '' && attachments.every(({ id }) => turn.attachments?.some((file) => file.id === id));
}

/** Shows a followed run last, after its message where the chat's state knows it. */
export function seedFollowedRun(turns: Turn[], run: Turn, state?: unknown): Turn[] {
  return alignRunStart([...turns.filter(({ id }) => id !== run.id), run], run.id, runStartOf(state));
}
