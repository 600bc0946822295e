// A teacher looks at the assistant's drafts one answer at a time: in which order, what each is worth, and what stands
// where on a page.

import type { QuestionGrade, Submission } from '@ruvo/protocol/learning/class-answers';
import {
  type Adjustment,
  type AssignmentQuestion,
  questionLabel,
  questionScore,
  type RubricItem,
} from '@ruvo/protocol/learning/grading-records';
import { inOwnDigits } from '#/i18n/digits';
import { isSame } from '#/state/records/same';

/** One answer of one student. */
export interface GradingCell {
  submissionId: string;
  studentName: string;
  questionId: string;
  questionLabel: string;
  /** Empty for an answer that was never graded. */
  gradeId: string;
  /** The grade's, or "changed" while something else is ticked than was saved. */
  status: string;
}

const hasWork = ({ status, grades = [], pages, textMd }: Submission) =>
  status !== 'missing' && (grades.length > 0 || pages.length > 0 || Boolean(textMd));

/** Its student sees what is said of it. */
export const isReleased = ({ status }: Submission) => status === 'released' || status === 'returned';

export const gradeOf = ({ grades = [] }: Submission, questionId: string) =>
  grades.find((grade) => grade.questionId === questionId);

/** Question by question, each for the whole class. What the assistant is still working on stays out. */
export function gradingQueue(
  questions: readonly AssignmentQuestion[],
  submissions: readonly Submission[],
): GradingCell[] {
  const handedIn = submissions.filter(hasWork).sort((a, b) => a.studentName.localeCompare(b.studentName));
  return questions.flatMap(({ id: questionId, label }) =>
    handedIn.flatMap((submission): GradingCell[] => {
      const grade = gradeOf(submission, questionId);
      if (grade?.status === 'pending') return [];
      const { id: submissionId, studentName } = submission;
      const { id: gradeId, status } = grade ?? { id: '', status: 'pending' };
      return [
        { submissionId, studentName, questionId, questionLabel: questionLabel(label), gradeId, status },
      ];
    }),
  );
}

export const isApproved = (status: string) => status === 'approved' || status === 'edited';

/** From there on and then from the start. −1 when everything is reviewed. */
export function nextToReview(queue: readonly GradingCell[], from = 0): number {
  for (let step = 0; step < queue.length; step++) {
    const place = (from + step) % queue.length;
    if (!isApproved(queue[place]?.status ?? '')) return place;
  }
  return -1;
}

export const reviewedCount = (queue: readonly GradingCell[]): number =>
  queue.filter(({ status }) => isApproved(status)).length;

/** `stored`: the score that it has. A quiz gives its own, and no rubric says what for. */
export function scoreWith(
  max: number,
  rubric: readonly RubricItem[],
  questionId: string,
  applied: readonly string[],
  adjustments: readonly Adjustment[],
  stored: number | null = null,
): number {
  const items = rubric.filter((item) => item.questionId === questionId);
  if (items.length === 0 && stored !== null) return stored;
  const chosen = items.filter(({ id }) => id !== undefined && applied.includes(id));
  return questionScore(max, items, chosen, adjustments);
}

export const toggle = (ids: readonly string[], id: string): string[] =>
  ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id];

/** Whether a teacher kept what was chosen, in whatever order. */
export const approvalStatus = (before: readonly string[], after: readonly string[]) =>
  [...before].sort().join() === [...after].sort().join() ? 'approved' : 'edited';

interface Decision {
  status: string;
  appliedItems: readonly string[];
  adjustments: readonly Adjustment[];
}

export const isSameDecision = (a: Decision, b: Decision): boolean =>
  a.status === b.status &&
  approvalStatus(a.appliedItems, b.appliedItems) === 'approved' &&
  isSame(a.adjustments, b.adjustments);

/** Without the right to see it, which may be another one each time. */
const addressesOf = ({ pages }: Submission) => pages.map(({ url }) => url.split('?', 1)[0]);

/** The student has handed in nothing else since. */
export const isSameWork = (a: Submission, b: Submission): boolean =>
  (a.textMd ?? '') === (b.textMd ?? '') && isSame(addressesOf(a), addressesOf(b));

const UNDECIDED: Decision = { status: 'pending', appliedItems: [], adjustments: [] };

/** Whoever has seen one of them has seen the other: the same work, and the same thought of it. */
export const isSameAnswer = (a: Submission, b: Submission, questionId: string): boolean =>
  isSameWork(a, b) &&
  isSameDecision(gradeOf(a, questionId) ?? UNDECIDED, gradeOf(b, questionId) ?? UNDECIDED);

export const blankGrade = (
  { id: submissionId }: Pick<Submission, 'id'>,
  { id: questionId, points }: Pick<AssignmentQuestion, 'id' | 'points'>,
): QuestionGrade => ({
  id: '',
  submissionId,
  questionId,
  score: null,
  max: points,
  status: 'pending',
  appliedItems: [],
  adjustments: [],
  feedbackMd: '',
  aiConfidence: null,
  anchors: [],
});

export function withGrade(grades: readonly QuestionGrade[] = [], grade: QuestionGrade): QuestionGrade[] {
  const isSame = ({ questionId }: QuestionGrade) => questionId === grade.questionId;
  return grades.some(isSame)
    ? grades.map((known) => (isSame(known) ? { ...known, ...grade } : known))
    : [...grades, grade];
}

/** Where its answer stands, counted from 0: on every page when nobody said. */
export function pagesFor({ pages }: Pick<Submission, 'pages'>, questionId: string): number[] {
  const all = [...pages.keys()];
  const own = all.filter((index) => pages[index]?.questionIds.includes(questionId));
  return own.length > 0 ? own : all;
}

type Box = readonly [x: number, y: number, width: number, height: number];

/** A mark on a page. Its box is in shares of the page. */
export interface PagePin {
  key: string;
  box: Box;
  points: number;
  label: string;
  questionLabel: string;
}

/** Pages are counted from 1. */
export function pinsForPage(
  page: number,
  questions: readonly AssignmentQuestion[],
  grades: readonly QuestionGrade[],
  rubric: readonly RubricItem[],
): PagePin[] {
  return grades.flatMap((grade) => {
    const question = questions.find(({ id }) => id === grade.questionId);
    const pin = (key: string, box: Box, points: number, label: string): PagePin => ({
      key: `${grade.id}:${key}`,
      box,
      points,
      label,
      questionLabel: question ? questionLabel(question.label) : grade.questionId,
    });
    const adjusted = grade.adjustments.flatMap(({ box, page: own = 1, points, reason }, index) =>
      box && own === page ? [pin(`a${index}`, box, points, reason)] : [],
    );
    if (question?.region?.page !== page) return adjusted;
    const [x, y, width] = question.region.box;
    const deductions = rubric.filter(
      ({ id, kind }) => id !== undefined && kind === 'deduction' && grade.appliedItems.includes(id),
    );
    return [
      ...adjusted,
      // One below the other, at the end of where the question stands.
      ...deductions.map(({ id, points, label }, index) =>
        pin(id ?? '', [x + 0.62 * width, y + 0.012 + 0.045 * index, 0.36 * width, 0.04], points, label),
      ),
    ];
  });
}

export function signed(points: number): string {
  if (points === 0) return '0';
  return inOwnDigits(points > 0 ? `+${points}` : `−${-points}`);
}
