/*
 * Adds up one attempt by walking its questions rather than the results, so a result for an
 * unlisted question counts nowhere, while an unanswered question still adds its points to what
 * could be reached.
 */
import type { AttemptResult } from '@ruvo/protocol/learning/study-answers';
import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { type AnswerResult, rounded } from './check-answer';

type Judged = Pick<AnswerResult, 'score' | 'correct'> & { questionId: string };

/** What all answers earned together, and by topic. A question without one is missed. */
export function summarizeAttempt(
  questions: readonly Pick<QuizQuestion, 'id' | 'points' | 'topic'>[],
  results: readonly Judged[],
): AttemptResult {
  // Where two results name the same question, the later one counts.
  const byId = new Map(results.map((result) => [result.questionId, result]));
  const total = { score: 0, max: 0 };
  const byTopic = new Map<string, { score: number; max: number }>();
  for (const { id, points = 1, topic = 'General' } of questions) {
    const score = byId.get(id)?.score ?? 0;
    total.score += score;
    total.max += points;
    const sums = byTopic.get(topic) ?? { score: 0, max: 0 };
    byTopic.set(topic, { score: rounded(sums.score + score), max: rounded(sums.max + points) });
  }
  // An answer that earned some points but isn't marked correct is still among the missed.
  return {
    score: rounded(total.score),
    max: rounded(total.max),
    byTopic: Object.fromEntries(byTopic),
    missed: questions.filter(({ id }) => !byId.get(id)?.correct).map(({ id }) => id),
  };
}
