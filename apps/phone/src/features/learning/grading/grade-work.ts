// A teacher's way through a class's answers. What they tick belongs to its answer: no late reply touches another one.

import type { EduApi } from '@ruvo/client/learning/edu-api';
import type { GradeChange } from '@ruvo/client/learning/grading-api';
import type {
  Assignment,
  QuestionGrade,
  Submission,
  SubmissionPage,
} from '@ruvo/protocol/learning/class-answers';
import type { AssignmentQuestion, RubricItem } from '@ruvo/protocol/learning/grading-records';
import { createStore } from 'zustand/vanilla';
import { makeSure } from '#/features/shared/make-sure';
import { clock } from '#/platform/clock';
import { FRESH_MS } from '#/state/records/deliver-change';
import {
  approvalStatus,
  blankGrade,
  type GradingCell,
  gradeOf,
  gradingQueue,
  isApproved,
  isSameDecision,
  nextToReview,
  pagesFor,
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

type GradeCalls = Pick<EduApi, 'submission' | 'updateQuestionGrade' | 'gradeByHand' | 'regradeWithAi'>;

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

  function change(id: string, changeOf: (submission: Submission) => Partial<Submission>) {
    const { submissions, queue: before, place } = getState();
    const changed = submissions.map((own) => (own.id === id ? { ...own, ...changeOf(own) } : own));
    const queue = queueOf(changed);
    // An answer that the assistant grades anew leaves the queue, and the next one takes its place.
    const after = queue.find(isAt(place)) ?? queue[before.findIndex(isAt(place))] ?? queue[0] ?? null;
    setState({ submissions: changed, queue, place: after });
  }

  /** Whose grades were last looked at, and when. */
  let seen = { id: '', at: 0 };

  /** Another teacher may have graded the work meanwhile. What was only ticked here gives way, so that theirs is seen. */
  function takeIn(fresh: Submission) {
    const { id, grades = [], total } = fresh;
    const known = getState().submissions.find((own) => own.id === id);
    const isNews = (grade: QuestionGrade) => {
      const before = known && gradeOf(known, grade.questionId);
      return !before || !isSameDecision(before, grade);
    };
    const gone = grades.filter(isNews).map(({ questionId }) => keyOf({ submissionId: id, questionId }));
    const ticks = Object.entries(getState().ticks).filter(([key]) => !gone.includes(key));
    setState({ ticks: Object.fromEntries(ticks) });
    change(id, () => ({ grades, total }));
  }

  /** What was ticked before is in it. */
  function merge(grade: QuestionGrade, ticked: readonly string[] | undefined, total?: number | null) {
    const { [keyOf(grade)]: latest, ...others } = getState().ticks;
    if (latest === ticked) setState({ ticks: others });
    change(grade.submissionId, (own) => ({
      grades: withGrade(own.grades, grade),
      total: total ?? own.total,
    }));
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

    async catchUp() {
      const { submissions, place } = getState();
      if (!place) return;
      const at = clock.elapsed();
      const fresh = await calls.submission(place.submissionId).catch(() => null);
      // What was saved here since is newer.
      if (!fresh?.grades || submissions !== getState().submissions) return;
      seen = { id: fresh.id, at };
      takeIn(fresh);
    },

    /** What will be on screen after this answer. */
    nextPages(): SubmissionPage[] {
      const { queue, submissions, place } = getState();
      const next = queue[nextToReview(queue, queue.findIndex(isAt(place)) + 1)];
      const own = submissions.find(({ id }) => id === next?.submissionId);
      return own && next ? pagesFor(own, next.questionId).flatMap((page) => own.pages[page] ?? []) : [];
    },

    /** To the next answer that nobody has looked at, from there on. */
    next(index: number) {
      const to = nextToReview(getState().queue, index + 1);
      if (to >= 0) goTo(to);
    },

    /** Fails as the save does; then the ticks and the place stay. */
    approve: () =>
      alone('approve', async ({ cell, index, submission, question, grade, ticked }) => {
        const sent = getState().ticks[keyOf(cell)];
        const approved: GradeChange = {
          appliedItems: ticked,
          adjustments: grade.adjustments,
          status: approvalStatus(grade.appliedItems, ticked),
        };
        const send = () =>
          grade.id
            ? calls.updateQuestionGrade(grade.id, approved)
            : calls.gradeByHand(submission.id, question.id, approved);
        async function look() {
          const fresh = await calls.submission(submission.id);
          const now = gradeOf(fresh, question.id) ?? blankGrade(submission, question);
          if (isSameDecision(approved, now)) return { ...now, total: fresh.total };
          if (isSameDecision(grade, now)) return undefined;
          takeIn(fresh);
          throw new Error('This was changed elsewhere. Look at it again.');
        }
        const isFresh = seen.id === submission.id && clock.elapsed() - seen.at < FRESH_MS;
        const found = isFresh ? undefined : await look();
        const { total, ...saved } = found ?? (await makeSure(send, look, { again: true }));
        merge(saved, sent, total);
        // Who has gone on meanwhile, or has ticked something else, stays there.
        if (!isAt(getState().place)(cell) || getState().ticks[keyOf(cell)]) return;
        const to = nextToReview(getState().queue, index + 1);
        if (to >= 0) goTo(to);
      }),

    regrade: () =>
      alone('regrade', async ({ grade }) => {
        if (!grade.id) return;
        async function look() {
          const now = gradeOf(await calls.submission(grade.submissionId), grade.questionId);
          const isAsBefore = now && isSameDecision(grade, now) && now.feedbackMd === grade.feedbackMd;
          return now?.status === 'pending' || isAsBefore ? undefined : now;
        }
        const fresh = await makeSure(() => calls.regradeWithAi(grade.id), look);
        merge(fresh, getState().ticks[keyOf(fresh)]);
      }),
  };
}
