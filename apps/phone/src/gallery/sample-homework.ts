/*
 * Holds one assignment with its rubric and submissions, and presents it as a teacher and as a
 * student see it. The pieces refer to each other by id: rubric items and grades name a question,
 * and a grade names its rubric items. The three views at the end are built while the module loads,
 * so everything they use must be defined above them.
 */
import type { Assignment, QuestionGrade, Submission } from '@ruvo/protocol/learning/class-answers';
import { DEFAULT_CLASS_POLICY } from '@ruvo/protocol/learning/class-policy';
import type { RubricItem } from '@ruvo/protocol/learning/grading-records';
import type { ClassWork } from '#/features/learning/classes/AssignmentScreen';
import { PICTURE } from './page-picture';

/**
 * The total of 7 is the sum of the questions' 4 and 3 points and must be kept in step by hand.
 */
export const ASSIGNMENT: Assignment = {
  id: 'slopes',
  classId: 'algebra',
  title: 'Lines and slopes',
  kind: 'worksheet',
  status: 'published',
  dueAt: '2026-03-04T12:00:00Z',
  points: 7,
  instructionsMd: 'Show your **steps**.',
  questions: [
    {
      id: 'slope',
      label: 'Q1',
      points: 4,
      prompt_md: 'What is the slope of the line through $(0, 1)$ and $(2, 5)$?',
      expected_md: '$m = 2$',
      region: { page: 1, box: [0.05, 0.15, 0.9, 0.4] },
    },
    { id: 'essay', label: 'Question 2b', points: 3, prompt_md: 'Why do parallel lines never meet?' },
  ],
};

/**
 * Deductions have negative points and credits positive ones.
 */
export const RUBRIC: RubricItem[] = [
  {
    id: 'swapped',
    questionId: 'slope',
    label: 'Swapped x and y',
    description: 'The run was divided by the rise, and nobody noticed when the result was checked',
    points: -2,
    kind: 'deduction',
  },
  {
    id: 'slip',
    questionId: 'slope',
    label: 'Slip in the arithmetic',
    description: '',
    points: -0.5,
    kind: 'deduction',
  },
  { id: 'reason', questionId: 'essay', label: 'Gives a reason', description: '', points: 2, kind: 'credit' },
];

/**
 * The score follows from the parts: 4 points, less 2 for the item `swapped`, plus 0.5 for the
 * adjustment, make 2.5.
 */
const GRADE: QuestionGrade = {
  id: 'g1',
  submissionId: 'sara',
  questionId: 'slope',
  score: 2.5,
  max: 4,
  status: 'draft',
  appliedItems: ['swapped'],
  adjustments: [{ points: 0.5, reason: 'A lovely sketch', page: 1, box: [0.1, 0.7, 0.3, 0.1] }],
  feedbackMd: 'Nearly there: the **rise** goes on top.',
  aiConfidence: 0.876,
};

const PAGE = { url: PICTURE, w: 640, h: 640, questionIds: ['slope'] };

/**
 * Copies the grade with the submission's own id. A submission without grades must also reset
 * `total` and `pages`, or it keeps the 2.5 and the picture.
 */
const handedIn = (id: string, studentName: string, more: Partial<Submission> = {}): Submission => ({
  id,
  studentName,
  status: 'graded',
  late: false,
  total: 2.5,
  pages: [PAGE],
  grades: [{ ...GRADE, submissionId: id }],
  ...more,
});

/**
 * One submission for each state a teacher meets: graded, reviewed but late, typed without pages,
 * and missing. The class counts below fit this list: four students, one still to grade.
 */
export const SUBMISSIONS: Submission[] = [
  handedIn('sara', 'سارة علي'),
  handedIn('max', 'Maximilian von Hohenberg-Schwarzenfels', { late: true, status: 'reviewed' }),
  handedIn('typed', 'Tom Baker', {
    status: 'submitted',
    total: null,
    pages: [],
    grades: [],
    textMd: 'They keep the same distance.',
  }),
  handedIn('none', 'Zoe Clark', { status: 'missing', total: null, pages: [], grades: [] }),
];

const classWork = (role: string, submissions: Submission[]): ClassWork => ({
  assignment: ASSIGNMENT,
  submissions,
  rubric: RUBRIC,
  classroom: {
    id: 'algebra',
    name: 'Algebra 1',
    role,
    joinCode: '',
    joinEnabled: false,
    policy: DEFAULT_CLASS_POLICY,
    counts: { assignments: 1, students: 4, toGrade: 1 },
  },
});

export const TAUGHT = classWork('teacher', SUBMISSIONS);
/**
 * A student who has handed in nothing yet.
 */
export const TO_DO = classWork('student', []);
/**
 * The status `released` sets this apart from the teacher's copy of the same work.
 */
export const GIVEN_BACK = classWork('student', [handedIn('sara', 'سارة علي', { status: 'released' })]);
