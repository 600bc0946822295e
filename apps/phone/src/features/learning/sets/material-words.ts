// How study material is called, in the reader's language.

import type { StudyPlan, StudySet } from '@ruvo/protocol/learning/study-answers';
import { shortDate } from '#/features/learning/kit/due-label';
import { joined } from '#/i18n/joined';
import { trf, trn } from '#/i18n/lookup';

export const capital = (word: string): string => word.charAt(0).toUpperCase() + word.slice(1);

/** "Detailed notes", for a word such as "detailed". Empty without one. */
export const depthWords = (depth: string): string => depth && trf('{depth} notes', { depth: capital(depth) });

export const setTitle = ({ emoji, title }: Pick<StudySet, 'emoji' | 'title'>) =>
  [emoji, title].filter(Boolean).join(' ');

/** Null for a plan that leads to none. */
export const examText = ({ examAt }: StudyPlan) =>
  examAt ? trf('Exam {date}', { date: shortDate(examAt) }) : null;

type QuizFacts = Pick<StudySet['quizzes'][number], 'questionCount' | 'timeLimitSec' | 'examFormat'>;

export const quizFacts = ({ questionCount, timeLimitSec, examFormat }: QuizFacts) =>
  joined(
    trn(questionCount, 'one:{n} question|other:{n} questions'),
    timeLimitSec ? trf('{minutes} min', { minutes: Math.round(timeLimitSec / 60) }) : null,
    examFormat,
  );
