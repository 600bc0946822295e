import type { StudyCard } from '@ruvo/protocol/learning/study-answers';
import { letter } from '#/features/learning/quiz/question-rules';
import { clozeFaces } from './review-session';

interface Faces {
  label: string;
  front: string;
  back: string;
  /** The front has little to say, so it may say it in large letters. */
  isShort: boolean;
}

export function cardFaces({ kind, front_md, back_md, choices = [] }: StudyCard): Faces {
  const isCloze = kind === 'cloze';
  const gaps = clozeFaces(front_md);
  const question = isCloze ? gaps.front : front_md;
  const lines = kind === 'mcq' ? choices.map(({ md }, index) => `${letter(index)}. ${md}`) : [];
  return {
    label: isCloze ? 'Fill the gap' : 'Term',
    // Two blanks at its end keep a line apart from the next.
    front: lines.length > 0 ? `${question}\n\n${lines.join('  \n')}` : question,
    back: isCloze ? [gaps.back, back_md].filter(Boolean).join('\n\n') : back_md,
    isShort: question.length <= 80,
  };
}
