// Shows a run that began elsewhere: its turn stands last, right behind the message that began it.

import { isRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { isInternalPrompt, isResumePrompt } from './markers';
import { emptyAnswer, userTurn } from './new-turns';
import { sameOr } from './same-or';
import { CLOCK_SLACK_MS, stampMs } from './tool-calls';
import type { Turn } from './turns';
import { messageFields, readMessage, type UserMessage } from './user-message';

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

/** The message that people see at the beginning of the run. The server begins some with a prompt of its own. */
export function visiblePrompt({ user_message }: RunStart): UserMessage | null {
  const message = readMessage(recordOf(user_message).content);
  const isBlank = message.text.trim() === '' && message.attachments.length === 0;
  return isBlank || isInternalPrompt(message.text) ? null : message;
}

/** A message from here, with the name and time that the server gave it. */
export function namedBy(turn: Turn, { user_message, ts, origin_device }: RunStart): Turn {
  const { id, ruvo_origin } = recordOf(user_message);
  const device = origin_device ?? recordOf(ruvo_origin).deviceId;
  const fromDevice = turn.fromDevice ?? (typeof device === 'string' && device !== '' ? device : undefined);
  const named = turn.storedId
    ? {}
    : { ...(id != null && { storedId: String(id) }), sentAt: stampMs(ts) ?? turn.sentAt };
  return sameOr(turn, { ...turn, ...named, fromDevice });
}

export function alignRunStart(turns: Turn[], runTurnId: string, start: unknown): Turn[] {
  const run = turns.find(({ id }) => id === runTurnId);
  const begun: RunStart = recordOf(start);
  if (!run || !isRecord(begun.user_message)) return turns;
  const others = turns.filter((turn) => turn !== run);
  const prompt = visiblePrompt(begun);
  if (prompt) return sameOr(turns, promptedTurns(others, run, prompt, begun));
  const { text } = readMessage(begun.user_message.content);
  if (isResumePrompt(text)) return sameOr(turns, [...resumedTurns(others), run]);
  return sameOr(turns, [...(isInternalPrompt(text) ? turnsBefore(others, stampMs(begun.ts)) : others), run]);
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
function promptedTurns(turns: Turn[], run: Turn, message: UserMessage, start: RunStart): Turn[] {
  const position = positionOfPrompt(turns, message, start);
  const prompt = turns[position];
  if (!prompt) {
    const added = { ...userTurn(message.text), ...messageFields(message, null) };
    return [...turns, namedBy(added, start), run];
  }
  const since = turns.slice(position + 1);
  const next = since.findIndex(({ role, steered }) => role === 'user' && !steered);
  const kept = since.filter(({ steered }, index) => steered || (next !== -1 && index >= next));
  return [...turns.slice(0, position), namedBy(prompt, start), run, ...kept];
}

/** Where the message that began the run stands, by its name, or else by its words. -1 when the screen lacks it. */
function positionOfPrompt(turns: Turn[], message: UserMessage, { user_message, ts }: RunStart): number {
  const { id } = recordOf(user_message);
  const named = id == null ? -1 : turns.findLastIndex(({ storedId }) => storedId === String(id));
  if (named !== -1) return named;
  const position = turns.findLastIndex((turn) => turn.role === 'user' && !turn.steered);
  const last = turns[position];
  if (!last || !saysSame(last, message)) return -1;
  // One that waited here for long is as old as it is: it is known by having no other answer.
  const isAnswered = turns
    .slice(position + 1)
    .some(({ role, status }) => role !== 'user' && status === 'done');
  if (!last.storedId) return isAnswered ? -1 : position;
  const [sentAt, at] = [last.sentAt ?? Number.POSITIVE_INFINITY, stampMs(ts) ?? 0];
  return id == null && sentAt >= at - CLOCK_SLACK_MS ? position : -1;
}

/** Whether the turn is a message of these words, or without any, of these files. */
function saysSame(turn: Turn, { text, attachments }: UserMessage): boolean {
  const [shown, said] = [turn.text.trim(), text.trim()];
  if (said !== '') return shown !== '' && (shown.includes(said) || said.includes(shown));
  return shown === '' && attachments.every(({ id }) => turn.attachments?.some((file) => file.id === id));
}

/** Shows a followed run last, after its message where the chat's state knows it. */
export function seedFollowedRun(turns: Turn[], run: Turn, state?: unknown): Turn[] {
  return alignRunStart([...turns.filter(({ id }) => id !== run.id), run], run.id, runStartOf(state));
}
