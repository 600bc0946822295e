/*
 * Checks that scoreOf keeps a grade's own 3 of 4 points under an empty rubric, but gives the full
 * 4 once the question has a deduction, though unapplied.
 */
import { expect, test } from 'vitest';
import { scoreOf } from './homework';

test('a quiz keeps its own score where no rubric gives one', () => {
  const question = { id: 'q', label: '1', prompt_md: '', points: 4 };
  const grade = { appliedItems: [], adjustments: [], score: 3 };
  const item = {
    id: 'slip',
    questionId: 'q',
    label: '',
    points: -1,
    description: '',
    kind: 'deduction' as const,
  };
  expect([scoreOf({ rubric: [] }, question, grade), scoreOf({ rubric: [item] }, question, grade)]).toEqual([
    3, 4,
  ]);
});
