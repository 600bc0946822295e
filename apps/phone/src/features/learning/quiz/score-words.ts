// What an attempt has come to, and how much time it has left.

import { type AnswerReply, type AttemptResult, isRecorded } from '@ruvo/protocol/learning/study-answers';
import { inOwnDigits } from '#/i18n/digits';
import { comma, joinedBy, sentences } from '#/i18n/joined';
import { tr, trn } from '#/i18n/lookup';

const two = (number: number) => String(number).padStart(2, '0');

export function formatClock(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds));
  const [hours, minutes] = [Math.floor(whole / 3600), Math.floor(whole / 60) % 60];
  const rest = `${two(minutes)}:${two(whole % 60)}`;
  return inOwnDigits(hours > 0 ? `${hours}:${rest}` : rest);
}

/** Null without a limit. Both times are the server's. */
export function secondsLeft(startedAt: string, limitSec: number | undefined, now: number): number | null {
  if (!limitSec) return null;
  return Math.max(0, Math.round(limitSec - (now - Date.parse(startedAt)) / 1000));
}

/** What the answers have earned, as far as they were judged. */
export function tally(replies: readonly AnswerReply[]): { score: number; max: number } {
  const judged = replies.flatMap((reply) => (isRecorded(reply) ? [] : reply));
  const sum = (name: 'score' | 'max') => judged.reduce((total, reply) => total + reply[name], 0);
  return { score: sum('score'), max: sum('max') };
}

/** Says what has become of the answers, and of which it isn't true. `unsent`: the numbers of their questions. */
export const withUnsent = (words: string, unsent: readonly number[]): string =>
  sentences(
    tr(words),
    unsent.length > 0 &&
      trn(
        unsent.length,
        "one:Your answer to question {questions} didn't arrive in time.|other:Your answers to questions {questions} didn't arrive in time.",
        { questions: inOwnDigits(joinedBy(comma(), ...unsent.map(String))) },
      ),
  );

export const handedInWords = (unsent: readonly number[]): string =>
  withUnsent("Your answers went to your teacher. You'll see your score when it's released.", unsent);

export const TOPIC_LABEL = {
  mastered: 'Mastered',
  needs_work: 'Needs work',
  getting_there: 'Getting there',
} as const;

export interface TopicRow {
  topic: string;
  score: number;
  max: number;
  /** From 0 to 1. */
  pct: number;
  status: keyof typeof TOPIC_LABEL;
}

function statusOf(pct: number): TopicRow['status'] {
  if (pct >= 0.85) return 'mastered';
  return pct < 0.6 ? 'needs_work' : 'getting_there';
}

/** The weakest topic first. */
export const topicRows = (byTopic: AttemptResult['byTopic']): TopicRow[] =>
  Object.entries(byTopic)
    .map(([topic, { score, max }]) => {
      const pct = max === 0 ? 0 : score / max;
      return { topic, score, max, pct, status: statusOf(pct) };
    })
    .sort((a, b) => a.pct - b.pct || a.topic.localeCompare(b.topic));

export function headline(share: number): string {
  if (share >= 0.9) return 'Outstanding work.';
  if (share >= 0.75) return 'Great work.';
  if (share >= 0.5) return 'Good progress. Review what you missed.';
  return "A good start. Let's go over the misses.";
}
