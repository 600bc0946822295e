// Answers that were given in a chat's card outlive it: cards are scrolled away, and come back as others.

import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { keptMap } from '#/features/learning/kept';
import { keptQuizWork } from '#/features/learning/quiz/kept-attempts';
import type { QuizWork } from '#/features/learning/quiz/quiz-attempt';

const works = keptMap<QuizWork>();

/** Every card of a chat that shows the quiz shares them. */
export function quizWorkOf(sessionId: string | null, quiz: Quiz): QuizWork {
  // The assistant may have put other questions into it.
  const key = [sessionId, quiz.id, ...quiz.questions.map(({ id }) => id)].join();
  const work = works.get(key) ?? keptQuizWork(quiz, sessionId).work;
  works.set(key, work);
  return work;
}
