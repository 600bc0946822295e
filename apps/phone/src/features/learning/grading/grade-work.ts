// A teacher's way through a class's answers. What they tick belongs to its answer: no late reply touches another one.

import type { EduApi } from '@ruvo/client/learning/edu-api';
import type { GradeChange } from '@ruvo/client/learning/grading-api';
import type { Assignment, QuestionGrade, Submission } from '@ruvo/protocol/learning/class-answers';
import type { AssignmentQuestion, RubricItem } from '@ruvo/protocol/learning/grading-records';
import { createStore } from 'zustand/vanilla';
import {
  approvalStatus,
  blankGrade,
  type GradingCell,
  gradingQueue,
  isApproved,
  nextToReview,
  toggle,
  withGrade,
} from './grading-rules';

export interface GradingRecord {
  assignment: Assignment;
  submissions: readonly Submission[];
  rubric: readonly RubricItem[];
}

/** One student's answer to one question. */
interface AnswerPlace {
  submissionId: string;
  questionId: string;
}

export interface ShownAnswer {
  cell: GradingCell;
  index: number;
  submission: Submission;
  question: AssignmentQuestion;
  grade: QuestionGrade;
  /** Ids of the rubric's items. */
  ticked: readonly string[];
}

interface GradeState extends GradingRecord {
  queue: readonly GradingCell[];
  /** Null when there is nothing to review. */
  place: AnswerPlace | null;
  /** Choices that aren't saved, by answer. */
  ticks: Readonly<Record<string, readonly string[]>>;
  doing: 'approve' | 'regrade' | null;
}

type GradeCalls = Pick<EduApi, 'updateQuestionGrade' | 'gradeByHand' | 'regradeWithAi'>;

const keyOf = ({ submissionId, questionId }: AnswerPlace) => `${submissionId} ${questionId}`;
const isAt = (place: AnswerPlace | null) => (cell: AnswerPlace) =>
  place !== null && keyOf(cell) === keyOf(place);

function firstPlace(queue: readonly GradingCell[], submissionId: string | undefined): AnswerPlace | null {
  const own = queue.find((cell) => cell.submissionId === submissionId && !isApproved(cell.status));
  return own ?? queue[Math.max(0, nextToReview(queue))] ?? null;
}

export type GradeWork = ReturnType<typeof gradeWork>;

export function gradeWork(record: GradingRecord, submissionId: string | undefined, calls: GradeCalls) {
  const queueOf = (submissions: readonly Submission[]) =>
    gradingQueue(record.assignment.questions, submissions);
  const state = createStore<GradeState>(() => {
    const queue = queueOf(record.submissions);
    return { ...record, queue, place: firstPlace(queue, submissionId), ticks: {}, doing: null };
  });
  const { getState, setState } = state;

  function shown(): ShownAnswer | null {
    const { queue, place, submissions, assignment, ticks } = getState();
    const index = queue.findIndex(isAt(place));
    const cell = queue[index];
    const submission = submissions.find(({ id }) => id === cell?.submissionId);
    const question = assignment.questions.find(({ id }) => id === cell?.questionId);
    if (!cell || !submission || !question) return null;
    const grade =
      submission.grades?.find(({ id, questionId }) => id === cell.gradeId && questionId === question.id) ??
      blankGrade(submission, question);
    return { cell, index, submission, question, grade, ticked: ticks[keyOf(cell)] ?? grade.appliedItems };
  }

  function merge(grade: QuestionGrade, total?: number | null) {
    const { submissions, ticks } = getState();
    const changed = submissions.map((submission) =>
      submission.id === grade.submissionId
        ? { ...submission, grades: withGrade(submission.grades, grade), total: total ?? submission.total }
        : submission,
    );
    const { [keyOf(grade)]: _saved, ...others } = ticks;
    setState({ submissions: changed, queue: queueOf(changed), ticks: others });
  }

  async function alone(doing: 'approve' | 'regrade', work: (answer: ShownAnswer) => Promise<void>) {
    const answer = shown();
    if (!answer || getState().doing) return;
    setState({ doing });
    try {
      await work(answer);
    } finally {
      setState({ doing: null });
    }
  }

  const goTo = (index: number) => {
    const { queue } = getState();
    const cell = queue[(index + queue.length) % queue.length];
    if (cell) setState({ place: cell });
  };

  return {
    state,
    shown,
    goTo,

    tick(item: string) {
      const answer = shown();
      if (!answer) return;
      const key = keyOf(answer.cell);
      setState(({ ticks }) => ({ ticks: { ...ticks, [key]: toggle(answer.ticked, item) } }));
    },

    /** To the next answer that nobody has looked at, from there on. */
    next(index: number) {
      const to = nextToReview(getState().queue, index + 1);
      if (to >= 0) goTo(to);
    },

    /** Fails as the save does; then the ticks and the place stay. */
    approve: () =>
      alone('approve', async ({ cell, index, submission, question, grade, ticked }) => {
        const change: GradeChange = {
          appliedItems: ticked,
          adjustments: grade.adjustments,
          status: approvalStatus(grade.appliedItems, ticked),
        };
        const { total, ...saved } = grade.id
          ? await calls.updateQuestionGrade(grade.id, change)
          : await calls.gradeByHand(submission.id, question.id, change);
        merge(saved, total);
        // Who has gone on meanwhile stays there.
        if (!isAt(getState().place)(cell)) return;
        const to = nextToReview(getState().queue, index + 1);
        if (to >= 0) goTo(to);
      }),

    regrade: () =>
      alone('regrade', async ({ grade }) => {
        if (grade.id) merge(await calls.regradeWithAi(grade.id));
      }),
  };
}
