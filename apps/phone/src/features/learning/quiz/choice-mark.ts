import type { AnswerFeedback } from '@ruvo/protocol/learning/study-answers';

/** "missed": it belongs to the right answer and wasn't chosen. */
export type ChoiceMark = 'none' | 'picked' | 'right' | 'missed' | 'wrong';

/** Those choices whose words an expected answer lists, with commas between. They may hold commas themselves. */
function listedIn(expected: string, choices: readonly string[]): readonly string[] {
  if (choices.includes(expected)) return [expected];
  for (const words of choices) {
    if (!expected.startsWith(`${words}, `)) continue;
    const others = choices.filter((other) => other !== words);
    const rest = listedIn(expected.slice(words.length + 2), others);
    if (rest.length > 0) return [words, ...rest];
  }
  return [];
}

/** `words` are the choice's own, as the expected answer names it, and `choices` those of all. */
export function choiceMark(
  words: string,
  isChosen: boolean,
  feedback: AnswerFeedback | null,
  choices: readonly string[],
): ChoiceMark {
  if (!feedback) return isChosen ? 'picked' : 'none';
  const { correct, expected = '' } = feedback;
  // Whoever has everything right has chosen nothing wrong.
  const isRight = correct ? isChosen : listedIn(expected, choices).includes(words);
  if (isChosen) return isRight ? 'right' : 'wrong';
  return isRight ? 'missed' : 'none';
}
