import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { edu } from '#/features/learning/edu';
import { attemptsReady } from './kept-attempts';

/** A quiz that can be taken, and gone on with. */
export async function loadQuiz(id: string): Promise<Quiz> {
  await attemptsReady();
  const quiz = await edu.quiz(id);
  if (quiz.questions.length === 0) throw new Error('This quiz has no questions yet.');
  return quiz;
}
