// Shows a run that began elsewhere: its turn stands last, right behind the message that began it.

import { isRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { isInternalPrompt, isResumePrompt } from './markers';
import { emptyAnswer, userTurn } from './new-turns';
import { sameOr } from './same-or';
import { CLOCK_SLACK_MS, stampMs } from './tool-calls';
import type { Turn } from './turns';
import { messageFields, readMessage, type UserMessage } from './user-message';

/** `start` is the body of the run's first event: its message, when it came and from which device. */
export function alignRunStart(turns: Turn[], runTurnId: string, start: unknown): Turn[] {
  const { user_message, ts, origin_device } = recordOf(start);
  const run = turns.find(({ id }) => id === runTurnId);
  if (!run || !isRecord(user_message)) return turns;
  const message = readMessage(user_message.content);
  if (message.text.trim() === '' && message.attachments.length === 0) return turns;
  const others = turns.filter((turn) => turn !== run);
  return sameOr(turns, [...turnsUpTo(others, message, stampMs(ts), origin_device), run]);
}

function turnsUpTo(turns: Turn[], message: UserMessage, at: number | null, device: unknown): Turn[] {
  if (isResumePrompt(message.text)) return resumedTurns(turns);
  if (isInternalPrompt(message.text)) return turnsBefore(turns, at);
  return promptedTurns(turns, message, at, device);
}

/** The run resumes a turn that was cut off. */
function resumedTurns(turns: Turn[]): Turn[] {
  const from = turns.findLastIndex(({ role }) => role === 'user') + 1;
  const cut = turns.findLastIndex(({ resumed, notice }) => resumed || notice === 'interrupted');
  const position = Math.max(cut, from);
  const turn = turns[position] ?? emptyAnswer();
  return [...turns.slice(0, position), { ...turn, status: 'done', notice: 'interrupted', resumed: true }];
}

/** The turns without those that a reload has already made from this very run. */
function turnsBefore(turns: Turn[], at: number | null): Turn[] {
  if (at === null) return turns;
  const earlier = ({ role, startedAt }: Turn) =>
    role === 'user' || startedAt === undefined || startedAt < at - CLOCK_SLACK_MS;
  return turns.slice(0, turns.findLastIndex(earlier) + 1);
}

function promptedTurns(turns: Turn[], message: UserMessage, at: number | null, device: unknown): Turn[] {
  const position = turns.findLastIndex(({ role }) => role === 'user');
  const prompt = turns[position];
  const fields = messageFields(message, device);
  // The last message began this run unless it is old. A stored message is as old as the server says. One that only
  // this phone knows may have waited long to be sent, so it counts as old once it has an answer.
  const since = prompt?.storedId ? prompt.sentAt : turns.at(-1)?.endedAt;
  const recent = since === undefined || at === null || since >= at - CLOCK_SLACK_MS;
  if (!prompt || !recent || !isSamePrompt(prompt, message)) {
    return [...turns, { ...userTurn(message.text), ...fields }];
  }
  const { fromDevice } = fields;
  const known = prompt.fromDevice || !fromDevice ? prompt : { ...prompt, fromDevice };
  return [...turns.slice(0, position), known];
}

function isSamePrompt(turn: Turn, { text, attachments = [] }: Pick<Turn, 'text' | 'attachments'>): boolean {
  const [shown, said] = [turn.text.trim(), text.trim()];
  if (said !== '') return shown !== '' && (shown.includes(said) || said.includes(shown));
  return shown === '' && attachments.every(({ id }) => turn.attachments?.some((file) => file.id === id));
}

/** Shows a followed run last, after its message where the chat's state knows it. */
export function seedFollowedRun(turns: Turn[], run: Turn, state?: unknown): Turn[] {
  const { userMessage } = recordOf(state);
  const seeded = [...turns.filter(({ id }) => id !== run.id), run];
  const ts = recordOf(userMessage).timestamp;
  return alignRunStart(seeded, run.id, { user_message: userMessage, ts });
}
