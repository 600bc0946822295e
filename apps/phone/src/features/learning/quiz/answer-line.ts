/*
 * Words the answer line: true/false is translated, and math without a dollar sign is wrapped in
 * them, x^2 becoming $x^2$.
 */
import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { tr, trf } from '#/i18n/lookup';

/** The right answer, as Markdown. */
export function answerLine(expected: string, kind: QuizQuestion['kind']): string {
  if (kind === 'truefalse') return trf('**Answer:** {answer}', { answer: tr(expected) });
  const isFormula = kind === 'math' && !expected.includes('$');
  return trf('**Answer:** {answer}', { answer: isFormula ? `$${expected}$` : expected });
}
