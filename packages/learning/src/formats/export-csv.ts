// Cards and grades as tables that spreadsheets open.

import type { Submission } from '@ruvo/protocol/learning/class-answers';
import type { AssignmentQuestion } from '@ruvo/protocol/learning/grading-records';
import type { CardInput } from '@ruvo/protocol/learning/study-records';
import { rounded } from '../answers/check-answer';
import { toCsv } from './delimited';

type Card = Pick<CardInput, 'front_md' | 'back_md' | 'tags'> & Partial<Pick<CardInput, 'kind'>>;

/**
 * The names in the first row are those by which cardsFromCsv finds its columns, so they can't be
 * changed here alone.
 */
export const cardsToCsv = (cards: readonly Card[]): string =>
  toCsv([
    ['front', 'back', 'tags', 'kind'],
    ...cards.map(({ front_md, back_md, tags = [], kind = 'basic' }) => [
      front_md,
      back_md,
      tags.join(' '),
      kind,
    ]),
  ]);

type Question = Pick<AssignmentQuestion, 'id' | 'label' | 'points'>;
type Graded = Pick<Submission, 'studentName' | 'status' | 'late' | 'total' | 'grades'>;

/**
 * Scores are found by the question's id, so the order of a submission's grades doesn't matter. A
 * question without a grade gives undefined, which csvField writes as an empty field. The last
 * column is the submission's own total, not a sum of the scores beside it.
 */
export function gradesToCsv(questions: readonly Question[], submissions: readonly Graded[]): string {
  const most = rounded(questions.reduce((sum, { points }) => sum + points, 0));
  return toCsv([
    [
      'Student',
      'Status',
      'Late',
      ...questions.map(({ label, points }) => `Q${label} (${points})`),
      `Total (${most})`,
    ],
    ...submissions.map(({ studentName, status, late, total, grades = [] }) => [
      studentName,
      status,
      late ? 'yes' : 'no',
      ...questions.map(({ id }) => grades.find(({ questionId }) => questionId === id)?.score),
      total,
    ]),
  ]);
}
