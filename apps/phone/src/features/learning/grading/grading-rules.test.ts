/*
 * Checks the rules for the review queue, scores, pins and card texts on small records. The helpers
 * fill in plain defaults, so a test names only the fields that its case depends on. Nothing is
 * shared but the two questions, and the expected values can be worked out by hand.
 */
import type { QuestionGrade, Submission } from '@ruvo/protocol/learning/class-answers';
import { expect, test } from 'vitest';
import { batchView } from './batch-view';
import {
  approvalStatus,
  blankGrade,
  gradingQueue,
  nextToReview,
  pagesFor,
  pinsForPage,
  reviewedCount,
  scoreWith,
  signed,
  withGrade,
} from './grading-rules';

/**
 * Both stand in the same region of page 1. Its left edge 0.1, top 0.2 and width 0.5 are what the
 * pin positions are reckoned from.
 */
const QUESTIONS = ['Q1', 'Question 2'].map((label, index) => ({
  id: `q${index + 1}`,
  label,
  prompt_md: '',
  points: 4,
  region: { page: 1, box: [0.1, 0.2, 0.5, 0.3] as [number, number, number, number] },
}));
const graded = (
  submissionId: string,
  questionId: string,
  status: string,
  more: Partial<QuestionGrade> = {},
) => ({
  ...blankGrade({ id: submissionId }, { id: questionId, points: 4 }),
  id: `${submissionId}-${questionId}`,
  status,
  ...more,
});
const work = (id: string, studentName: string, more: Partial<Submission> = {}): Submission => ({
  id,
  studentName,
  status: 'graded',
  late: false,
  total: null,
  pages: [],
  grades: [],
  ...more,
});
const item = (id: string, points: number, kind: 'deduction' | 'credit' = 'deduction', questionId = 'q1') => ({
  id,
  questionId,
  points,
  label: id,
  description: '',
  kind,
});

test('answers are reviewed question by question, for the whole class', () => {
  // Given out of order on purpose: the queue sorts by name. Cy is missing and stays out despite a
  // grade, and Ben's second answer is left out because its saved grade is pending.
  const queue = gradingQueue(QUESTIONS, [
    work('b', 'Ben', { grades: [graded('b', 'q1', 'draft'), graded('b', 'q2', 'pending')] }),
    work('a', 'Ada', { textMd: 'typed' }),
    work('c', 'Cy', { status: 'missing', grades: [graded('c', 'q1', 'draft')] }),
    work('d', 'Di', { grades: [graded('d', 'q1', 'edited')] }),
  ]);
  expect(
    queue.map((cell) => `${cell.submissionId}${cell.questionLabel} ${cell.gradeId || '-'} ${cell.status}`),
  ).toEqual(['a1 - pending', 'b1 b-q1 draft', 'd1 d-q1 edited', 'a2 - pending', 'd2 - pending']);
  // From 2, the edited answer is skipped and 3 comes next. From 5, one past the end, the search
  // wraps round to 0.
  expect([nextToReview(queue), nextToReview(queue, 2), nextToReview(queue, 5), reviewedCount(queue)]).toEqual(
    [0, 3, 0, 1],
  );
  // An empty queue and one with nothing left to review both give −1.
  expect([nextToReview([]), nextToReview(queue.slice(2, 3))]).toEqual([-1, -1]);
});

test('a score follows from the rubric of its question', () => {
  const rubric = [item('a', -1), item('b', -2), item('other', -3, 'deduction', 'q2')];
  // The item 'other' belongs to q2 and is ignored, so 4 − 1 + 0.5 = 3.5.
  expect(scoreWith(4, rubric, 'q1', ['a', 'other'], [{ points: 0.5, reason: '' }])).toBe(3.5);
  expect(scoreWith(3, [item('c', 1, 'credit'), item('d', 2, 'credit')], 'q1', ['c', 'd'], [])).toBe(3);
  expect(scoreWith(3, [], 'q1', [], [{ points: 1, reason: '' }])).toBe(1);
  // A quiz has none, and knows the score itself.
  expect([
    scoreWith(3, [item('a', -1, 'deduction', 'q2')], 'q1', [], [], 2.5),
    scoreWith(3, rubric, 'q1', [], [], 1),
  ]).toEqual([2.5, 3]);
  // The order of ticks doesn't count and two empty lists agree, but taking the only tick away is
  // an edit.
  expect([approvalStatus(['b', 'a'], ['a', 'b']), approvalStatus([], []), approvalStatus(['a'], [])]).toEqual(
    ['approved', 'approved', 'edited'],
  );
  expect(
    withGrade([graded('a', 'q1', 'draft', { feedbackMd: 'kept' })], {
      ...graded('a', 'q1', 'edited'),
      feedbackMd: 'new',
    }),
  ).toMatchObject([{ status: 'edited', feedbackMd: 'new' }]);
});

test('pins stand where the points were lost', () => {
  const grade = graded('a', 'q1', 'draft', {
    appliedItems: ['x', 'y', 'z', 'credit'],
    adjustments: [
      { points: 1, reason: 'neat', box: [0, 0, 0.1, 0.1] },
      { points: 1, reason: 'elsewhere', page: 2, box: [0, 0, 0.1, 0.1] },
      { points: 1, reason: 'nowhere' },
    ],
  });
  // The credit is applied too, yet gets no pin: only deductions are placed beside the question.
  const rubric = [item('x', -1), item('y', -1), item('z', -1), item('credit', 1, 'credit')];
  const pins = pinsForPage(1, QUESTIONS, [grade], rubric);
  expect(pins.map(({ label }) => label)).toEqual(['neat', 'x', 'y', 'z']);
  // The left edge is 0.1 + 0.62 × 0.5 = 0.41 and the width 0.36 × 0.5 = 0.18. The first top is 0.2
  // + 0.012 = 0.212, and the others follow 0.045 apart. Rounding hides floating-point noise.
  expect(pins.slice(1).map(({ box }) => box.map((side) => Math.round(side * 1000) / 1000))).toEqual([
    [0.41, 0.212, 0.18, 0.04],
    [0.41, 0.257, 0.18, 0.04],
    [0.41, 0.302, 0.18, 0.04],
  ]);
  // The question's region is on page 1, so page 2 shows only the adjustment that names it.
  expect(pinsForPage(2, QUESTIONS, [grade], rubric).map(({ label }) => label)).toEqual(['elsewhere']);
  expect([signed(0), signed(2), signed(-1.5)]).toEqual(['0', '+2', '−1.5']);
  const pages = [
    { url: '', questionIds: ['q2'] },
    { url: '', questionIds: [] },
  ];
  // No page names q1, so it may stand on both. These indexes count from 0, while pins count pages
  // from 1.
  expect([pagesFor({ pages }, 'q2'), pagesFor({ pages }, 'q1')]).toEqual([[0], [0, 1]]);
});

test('a batch tells where its grading stands', () => {
  const view = (
    statuses: Submission['status'][],
    mean: number | null = null,
    gradedCount = statuses.length,
  ) =>
    batchView({
      assignment: { id: '', title: '', points: 10 },
      rows: statuses.map((status, index) => ({
        submissionId: String(index),
        studentName: '',
        status,
        total: null,
        max: 10,
        flagged: index === 1,
      })),
      stats: { graded: gradedCount, mean },
    });
  // Row 0 is reviewed, which leaves 3 − 1 = 2 waiting. Row 1 is flagged and still 'graded', hence
  // the 1 to check.
  expect(view(['reviewed', 'graded', 'graded'])).toMatchObject({
    sub: '3 worksheets',
    status: '2 of 3 worksheets waiting for your review · 1 to check first',
  });
  expect(view(['graded'], 7.25).sub).toBe('1 worksheet · Average 7.3/10');
  expect(view([]).status).toBe('Nothing handed in yet.');
  // None graded out of two, with no row 'graded' and not all reviewed, counts as still at work.
  expect(view(['grading', 'submitted'], null, 0).status).toBe('Ruvo is still grading…');
  expect(view(['released', 'returned']).status).toBe('Every worksheet is reviewed.');
});
