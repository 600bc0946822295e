import type { AnswerFeedback } from '@ruvo/protocol/learning/study-answers';

/** "missed": it belongs to the right answer and wasn't chosen. */
export type ChoiceMark = 'none' | 'picked' | 'right' | 'missed' | 'wrong';

/** Whether a text is one of those that the expected answer lists. Choices may hold commas themselves. */
const isListed = (expected: string, words: string) => `, ${expected}, `.includes(`, ${words}, `);

/** `words` are the choice's own, as the expected answer names it. */
export function choiceMark(words: string, isChosen: boolean, feedback: AnswerFeedback | null): ChoiceMark {
  if (!feedback) return isChosen ? 'picked' : 'none';
  const { correct, expected } = feedback;
  // Whoever has everything right has chosen nothing wrong.
  const isRight = correct ? isChosen : Boolean(expected) && isListed(expected ?? '', words);
  if (isChosen) return isRight ? 'right' : 'wrong';
  return isRight ? 'missed' : 'none';
}
