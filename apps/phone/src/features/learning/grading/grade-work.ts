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
import {
  approvalStatus,
  blankGrade,
  type GradingCell,
  gradeOf,
  gradingQueue,
  isApproved,
  isReleased,
  isSameAnswer,
  isSameDecision,
  isSameWork,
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
  /** Nobody has given it points yet, not even in thought. */
  isBlank: boolean;
}

/** Choices that aren't saved, by answer. */
type Ticks = Readonly<Record<string, readonly string[]>>;

interface GradeState extends GradingRecord {
  queue: readonly GradingCell[];
  /** Null when there is nothing to review. */
  place: AnswerPlace | null;
  ticks: Ticks;
  doing: 'approve' | 'regrade' | null;
}

type GradeCalls = Pick<
  EduApi,
  'submission' | 'submissions' | 'updateQuestionGrade' | 'gradeByHand' | 'regradeWithAi'
>;

const keyOf = ({ submissionId, questionId }: AnswerPlace) => `${submissionId} ${questionId}`;
const isAt = (place: AnswerPlace | null) => (cell: AnswerPlace) =>
  place !== null && keyOf(cell) === keyOf(place);

function firstPlace(queue: readonly GradingCell[], submissionId: string | undefined): AnswerPlace | null {
  const own = queue.find((cell) => cell.submissionId === submissionId && !isApproved(cell.status));
  return own ?? queue[Math.max(0, nextToReview(queue))] ?? null;
}

/** Something else is ticked than was saved. */
export const CHANGED = 'changed';

export function gradeWork(record: GradingRecord, submissionId: string | undefined, calls: GradeCalls) {
  const { assignment } = record;
  const state = createStore<GradeState>(() => {
    const queue = gradingQueue(assignment.questions, record.submissions);
    return { ...record, queue, place: firstPlace(queue, submissionId), ticks: {}, doing: null };
  });
  const { getState, setState } = state;

  function shown(): ShownAnswer | null {
    const { queue, place, submissions, ticks } = getState();
    const index = queue.findIndex(isAt(place));
    const cell = queue[index];
    const submission = submissions.find(({ id }) => id === cell?.submissionId);
    const question = assignment.questions.find(({ id }) => id === cell?.questionId);
    if (!cell || !submission || !question) return null;
    const grade = gradeOf(submission, question.id) ?? blankGrade(submission, question);
    const own = ticks[keyOf(cell)];
    const isBlank = !grade.id && !own && grade.adjustments.length === 0;
    return { cell, index, submission, question, grade, ticked: own ?? grade.appliedItems, isBlank };
  }

  function update(change: Partial<Pick<GradeState, 'submissions' | 'ticks'>>) {
    const { submissions, ticks, queue: before, place } = { ...getState(), ...change };
    const queue = gradingQueue(assignment.questions, submissions).map((cell) => {
      const own = submissions.find(({ id }) => id === cell.submissionId);
      const saved = (own && gradeOf(own, cell.questionId)?.appliedItems) ?? [];
      const isChanged = approvalStatus(saved, ticks[keyOf(cell)] ?? saved) === 'edited';
      return isChanged ? { ...cell, status: CHANGED } : cell;
    });
    // An answer that the assistant grades anew leaves the queue, and the next one takes its place.
    const after = queue.find(isAt(place)) ?? queue[before.findIndex(isAt(place))] ?? queue[0] ?? null;
    setState({ submissions, ticks, queue, place: after });
  }

  /**
   * A student may have handed in again, and other teachers may have graded. What was only ticked here gives way then, so that
   * theirs is seen.
   */
  function takeIn(fresh: readonly Submission[]) {
    const { submissions, queue, ticks } = getState();
    const all = new Map([...submissions, ...fresh].map((own) => [own.id, own]));
    const isAsSeen = ({ submissionId, questionId }: AnswerPlace) => {
      const before = submissions.find(({ id }) => id === submissionId);
      const now = all.get(submissionId);
      return before && now && isSameAnswer(before, now, questionId);
    };
    const kept = queue.filter(isAsSeen).map(keyOf);
    const ownTicks = Object.entries(ticks).filter(([key]) => kept.includes(key));
    update({ submissions: [...all.values()], ticks: Object.fromEntries(ownTicks) });
  }

  /** Learns what has been handed in and graded elsewhere. */
  async function catchUp() {
    const { submissions } = getState();
    const fresh = await calls.submissions(assignment.id).catch(() => []);
    // What was saved here since is newer.
    if (submissions === getState().submissions) takeIn(fresh);
  }

  /** What was ticked before is in it. */
  function merge(grade: QuestionGrade, ticked: readonly string[] | undefined, total?: number | null) {
    const { submissions, ticks } = getState();
    const { [keyOf(grade)]: latest, ...others } = ticks;
    update({
      submissions: submissions.map((own) =>
        own.id === grade.submissionId
          ? { ...own, grades: withGrade(own.grades, grade), total: total ?? own.total }
          : own,
      ),
      ticks: latest === ticked ? others : ticks,
    });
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

  /** The next answer that nobody has approved, from here on. */
  function nextCell() {
    const { queue, place } = getState();
    return queue[nextToReview(queue, queue.findIndex(isAt(place)) + 1)];
  }

  function next() {
    const cell = nextCell();
    if (cell) setState({ place: cell });
  }

  return {
    state,
    shown,
    goTo,
    next,
    catchUp,

    tick(item: string) {
      const answer = shown();
      if (!answer) return;
      const { [keyOf(answer.cell)]: _, ...others } = getState().ticks;
      const ticked = toggle(answer.ticked, item);
      const isUntouched = !answer.grade.id && ticked.length === 0;
      update({ ticks: isUntouched ? others : { ...others, [keyOf(answer.cell)]: ticked } });
    },

    /** Shows what an answer would get with nothing ticked. */
    tickNothing() {
      const answer = shown();
      if (answer) update({ ticks: { ...getState().ticks, [keyOf(answer.cell)]: [] } });
    },

    /** What will be on screen after this answer. */
    nextPages(): SubmissionPage[] {
      const cell = nextCell();
      const own = getState().submissions.find(({ id }) => id === cell?.submissionId);
      return own && cell ? pagesFor(own, cell.questionId).flatMap((page) => own.pages[page] ?? []) : [];
    },

    /** Fails as the save does; then the ticks and the place stay. */
    approve: () =>
      alone('approve', async ({ cell, submission, question, grade, ticked }) => {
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
          const now = gradeOf(fresh, question.id);
          if (now && isSameDecision(approved, now) && isSameWork(submission, fresh)) {
            return { ...now, total: fresh.total };
          }
          if (isSameAnswer(submission, fresh, question.id)) return undefined;
          takeIn([fresh]);
          throw new Error('This was changed elsewhere. Look at it again.');
        }
        // What others have finished by now needn't come next.
        void catchUp();
        // Nobody replaces what they haven't seen.
        const { total, ...saved } = (await look()) ?? (await makeSure(send, look, { again: true }));
        merge(saved, sent, total);
        // Who has gone on meanwhile, or has ticked something else, stays there.
        if (isAt(getState().place)(cell) && !getState().ticks[keyOf(cell)]) next();
      }),

    /** `mayShow` is asked where the student sees the new draft at once. */
    regrade: (mayShow: () => Promise<boolean>) =>
      alone('regrade', async ({ grade }) => {
        if (!grade.id) return;
        if (isReleased(await calls.submission(grade.submissionId)) && !(await mayShow())) return;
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
