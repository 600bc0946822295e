// Classes that the account's user goes to or teaches, and the work in them.

import type {
  Assignment,
  ClassMember,
  QuestionGrade,
  SchoolClass,
  Submission,
  SubmissionStatus,
} from '@ruvo/protocol/learning/class-answers';
import { DEFAULT_CLASS_POLICY } from '@ruvo/protocol/learning/class-policy';
import {
  type AssignmentQuestion,
  questionScore,
  type RubricItem,
} from '@ruvo/protocol/learning/grading-records';
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import type { Account } from '../world';
import { HOMEWORK_QUIZ_ID } from './material';

/** Links name assignments by ids of this form. */
const work = (number: number) => `5e7a2000-0000-4000-8000-${String(number).padStart(12, '0')}`;

/**
 * The number is padded to twelve digits, so work(2) ends in 000000000002. The ids are fixed: a
 * link to one of these assignments still fits after a restart.
 */
export const SKETCHES_ID = work(1);
export const WEEKLY_QUIZ_ID = work(2);
export const LEVERS_ID = work(3);
export const SLOPES_ID = work(4);
export const SPELLING_ID = work(5);

/**
 * An assignment with all that is needed to grade it. Rubric items point to questions by
 * questionId, and the submissions are changed in place by gradeAll, so whoever holds a Work sees
 * new grades without fetching it again.
 */
export interface Work {
  assignment: Assignment;
  /**
   * The id is required here because a grade stores only the ids of the items applied to it.
   */
  rubric: (RubricItem & { id: string })[];
  submissions: Submission[];
}

export interface Classroom {
  record: SchoolClass;
  members: ClassMember[];
}

const DAY_MS = 86_400_000;
/**
 * Counts in spans of 24 hours from the moment of the call, not in calendar days. Fractions and
 * negative numbers work: 0.2 is 4 hours and 48 minutes from now, and -1 is this time yesterday.
 */
const inDays = (days: number) => new Date(Date.now() + days * DAY_MS).toISOString();

/**
 * The id comes from the label, so label 2 gives q2, and rubric items must name it in that form.
 * What is in more comes last and wins over the other fields.
 */
const question = (
  label: string,
  points: number,
  prompt_md: string,
  more: Partial<AssignmentQuestion> = {},
) => ({
  id: `q${label}`,
  label,
  points,
  prompt_md,
  ...more,
});

/** Where it stands on the first page, one below the other. */
const region = (place: number) => ({
  page: 1,
  box: [0.08, 0.12 + place * 0.28, 0.84, 0.25] as [number, number, number, number],
});

/**
 * The points add up to 10, the total that slopes states for its assignment; change both together.
 * The second number of each box grows by 0.28 a place: 0.12, 0.40, 0.68. A fourth place would
 * start at 0.96, so one page has room for three.
 */
const LINES: AssignmentQuestion[] = [
  question('1', 4, 'A line goes through $(0, 1)$ and $(2, 5)$. What is its slope?', {
    expected_md: '$m = \\frac{5 - 1}{2 - 0} = 2$',
    region: region(0),
  }),
  question('2', 3, 'Write the equation of that line.', { expected_md: '$y = 2x + 1$', region: region(1) }),
  question('3', 3, 'Where does it meet the x-axis?', {
    expected_md: '$x = -\\frac{1}{2}$',
    region: region(2),
  }),
];

/**
 * Points are given as a negative number, and questionId has to equal a question's id, or scoreOf
 * will not find the item.
 */
const deduction = (id: string, questionId: string, points: number, label: string, description = '') => ({
  id,
  questionId,
  points,
  label,
  description,
  kind: 'deduction' as const,
});

/**
 * The deductions for q3 add up to -4 while the question gives 3, so it is left to questionScore
 * what a grade with both comes to. The order matters too: draftGrade draws one random number for
 * each item, so adding or moving one changes the drafted grades that follow.
 */
const LINES_RUBRIC = [
  deduction('swapped', 'q1', -2, 'Swapped x and y', 'The run divided by the rise'),
  deduction('slip', 'q1', -1, 'Slip in the arithmetic'),
  deduction('start', 'q2', -1, 'Wrong intercept'),
  deduction('form', 'q2', -1, 'Not solved for y'),
  deduction('sign', 'q3', -1, 'Lost a minus sign'),
  deduction('axis', 'q3', -3, 'Found the other axis'),
];

/**
 * The place in this list decides a student's ids and, in slopes, whether work is missing, late or
 * graded. A new name belongs at the end, and no name may hold a comma, since the text is split
 * there.
 */
const STUDENTS =
  'Ada Novak,Ben Okafor,Chiara Rossi,Dmitri Petrov,Elif Kaya,Farid Haddad,Greta Lindqvist,Hugo Martin,Ines Duarte,Jonas Weber,Kaito Mori,Leila Nasser,Mateo Cruz,Nora Byrne,Omar Said,Priya Rao,Quentin Roy,Rosa Marín,Sofia Papadaki,Tom Baker,Uma Iyer,Viktor Holm,Wei Chen,Xenia Popa,Yusuf Demir,Zoe Clark,Maximilian von Hohenberg-Schwarzenfels,אורי לוי,سارة علي,Åsa Öberg'.split(
    ',',
  );

/**
 * Deals the questions out to the pages in turn. With three questions on two pages, places 0 and 2
 * go to the first page and place 1 to the second. With more pages than questions, the later pages
 * get an empty list. File names count from 1.
 */
const pages = (id: string, count: number, questions: readonly AssignmentQuestion[]) =>
  Array.from({ length: count }, (_, index) => ({
    url: `/v1/blobs/pages/${id}-${index + 1}.png?access=${id}`,
    w: 600,
    h: 800,
    questionIds: questions.filter((_question, place) => place % count === index).map(({ id }) => id),
  }));

/**
 * The total is null, not 0, until something is graded, so that ungraded work can be told from work
 * without a point. Each call makes new lists, which no two submissions share.
 */
const submission = (id: string, studentName: string, status: SubmissionStatus): Submission => ({
  id,
  studentName,
  status,
  late: false,
  total: null,
  pages: [],
  grades: [],
});

/** What the assistant makes of an answer. */
export function draftGrade(
  of: Work,
  { id: submissionId }: Submission,
  question: AssignmentQuestion,
  random: () => number,
) {
  const items = of.rubric.filter(({ questionId }) => questionId === question.id);
  // Takes one draw for each item of the question, and the confidence below takes one more. A
  // question with two items uses three draws, so the number of items shifts every later grade that
  // shares this generator.
  const appliedItems = items.filter(() => random() < 0.3).map(({ id }) => id);
  // The score is passed as null so that scoreOf must work it out from the items, even when the
  // question has none. A draw of 0.5 gives a confidence of 0.6 + 0.2 = 0.8, rounded to three
  // places.
  const grade: QuestionGrade = {
    id: `${submissionId}-${question.id}`,
    submissionId,
    questionId: question.id,
    score: scoreOf(of, question, { appliedItems, adjustments: [], score: null }),
    max: question.points,
    status: 'draft',
    appliedItems,
    adjustments: [],
    feedbackMd:
      appliedItems.length > 0
        ? 'Nearly there: look at your second step again.'
        : 'All right, and well explained.',
    aiConfidence: Math.round((0.6 + 0.4 * random()) * 1000) / 1000,
    anchors: [],
  };
  return grade;
}

/** Without a rubric, a quiz's own score stays. */
export function scoreOf(
  { rubric }: Pick<Work, 'rubric'>,
  question: AssignmentQuestion,
  { appliedItems, adjustments, score }: Pick<QuestionGrade, 'appliedItems' | 'adjustments' | 'score'>,
) {
  const items = rubric.filter(({ questionId }) => questionId === question.id);
  // What counts is whether this question has items: a rubric for other questions alone leaves the
  // score as it is. A score of null goes on to questionScore even without items.
  if (items.length === 0 && score !== null) return score;
  // Gets both the items that could apply and those that do. An applied id that is not among this
  // question's items is dropped without an error.
  return questionScore(
    question.points,
    items,
    items.filter(({ id }) => appliedItems.includes(id)),
    adjustments,
  );
}

/**
 * A grade without a score counts as 0, and so does a submission without grades. A sum of 0
 * therefore does not tell whether anything was graded.
 */
export const totalOf = ({ grades = [] }: Submission) =>
  grades.reduce((sum, { score }) => sum + (score ?? 0), 0);

/**
 * Changes the submission it is given and replaces all its grades, so edits made to them earlier
 * are lost. The grades must be set before the total, because totalOf reads them from the
 * submission.
 */
export function gradeAll(of: Work, handedIn: Submission, random: () => number) {
  handedIn.grades = of.assignment.questions.map((question) => draftGrade(of, handedIn, question, random));
  handedIn.total = totalOf(handedIn);
  handedIn.status = 'graded';
}

/** A class of thirty: most is graded, some has just come in, and two have nothing yet. */
function slopes(): Work {
  // Made before its submissions, because draftGrade reads the rubric and the questions from it.
  const of: Work = {
    assignment: {
      id: SLOPES_ID,
      classId: 'algebra-1',
      title: 'Lines and slopes',
      kind: 'worksheet',
      status: 'published',
      dueAt: inDays(-1),
      points: 10,
      questions: LINES,
      instructionsMd: 'Show your steps. A sketch helps.',
    },
    rubric: LINES_RUBRIC,
    submissions: [],
  };
  // The fixed seed gives the same grades at each start. One generator serves the whole class in
  // order, so a change to one student's draws moves the grades of all who come after.
  const random = seededRandom(7);
  of.submissions = STUDENTS.map((name, index) => {
    const own = submission(`slopes-${index + 1}`, name, 'submitted');
    // True for places 14 and 29. They leave here, before pages or grades are added, and use up no
    // draws.
    if (index % 15 === 14) return { ...own, status: 'missing' };
    // Places 5, 16 and 27 are late. Even places have one page, odd ones two.
    Object.assign(own, { late: index % 11 === 5, pages: pages(own.id, 1 + (index % 2), LINES) });
    // Places 6, 13, 20 and 27 stay submitted and wait for a teacher, which leaves 24 of the thirty
    // graded. Place 27 is late as well.
    if (index % 7 !== 6) gradeAll(of, own, random);
    return own;
  });
  return of;
}

/** Graded by its owner alone, without a class. */
function spelling(): Work {
  const questions = [question('1', 10, 'Write down the ten words that you hear.')];
  const of: Work = {
    assignment: {
      id: SPELLING_ID,
      title: 'Spelling test',
      kind: 'worksheet',
      status: 'published',
      dueAt: null,
      points: 10,
      questions,
    },
    rubric: [
      deduction('word', 'q1', -1, 'One word wrong'),
      deduction('words', 'q1', -3, 'Three words wrong'),
    ],
    submissions: [],
  };
  // A generator of its own, so changes to slopes leave these grades alone.
  const random = seededRandom(3);
  of.submissions = STUDENTS.slice(0, 6).map((name, index) => {
    // The id is written out twice because own cannot be read while it is still being made.
    const own = {
      ...submission(`spelling-${index + 1}`, name, 'submitted'),
      pages: pages(`spelling-${index + 1}`, 1, questions),
    };
    gradeAll(of, own, random);
    return own;
  });
  return of;
}

/** What a student has got back. */
function levers({ name }: Account): Work {
  const questions = [
    question('1', 2, 'Mark the pivot of the seesaw.', { region: region(0) }),
    question('2', 4, 'How far from the pivot must the lighter child sit?', { region: region(1) }),
    question('3', 2, 'Name a lever in your kitchen.', { region: region(2) }),
  ];
  const own: Submission = {
    ...submission('levers-own', name, 'released'),
    pages: pages('levers-own', 1, questions),
  };
  // Holds own itself, not a copy, so the grades and the total set below appear in its submissions
  // too.
  const of: Work = {
    assignment: {
      id: LEVERS_ID,
      classId: 'physics-10b',
      title: 'Levers',
      kind: 'worksheet',
      status: 'published',
      dueAt: inDays(-6),
      points: 8,
      questions,
    },
    rubric: [deduction('ratio', 'q2', -2, 'Turned the ratio round')],
    submissions: [own],
  };
  // Every answer first gets full points, 2 + 4 + 2 = 8; the second one is then changed.
  own.grades = questions.map(({ id, points }) => ({
    id: `levers-${id}`,
    submissionId: own.id,
    questionId: id,
    score: points,
    max: points,
    status: 'approved',
    appliedItems: [],
    adjustments: [],
    feedbackMd: '',
    aiConfidence: null,
  }));
  // The score is written by hand and has to match its parts: 4 points, less 2 for the ratio, plus
  // 0.5 for the sketch, make 2.5. The empty object only satisfies the type, since a list may lack
  // a second entry.
  Object.assign(own.grades[1] ?? {}, {
    score: 2.5,
    status: 'edited',
    appliedItems: ['ratio'],
    adjustments: [{ points: 0.5, reason: 'A lovely sketch', page: 1, box: [0.5, 0.5, 0.3, 0.1] }],
    feedbackMd: 'The **heavier** child sits closer to the pivot.',
  });
  // Has to follow the change above: 2 + 2.5 + 2 = 6.5, where it would otherwise be 8.
  own.total = totalOf(own);
  return of;
}

/**
 * Fields in more replace the defaults. Whoever passes questions must see that their points add up
 * to 10, or pass points too.
 */
const forStudent = (id: string, title: string, more: Partial<Assignment>): Work => ({
  assignment: {
    id,
    classId: 'physics-10b',
    title,
    kind: 'worksheet',
    status: 'published',
    dueAt: inDays(2),
    points: 10,
    questions: [],
    ...more,
  },
  rubric: [],
  submissions: [],
});

/**
 * Builds everything anew at each call, so due dates count from that moment and no two calls share
 * submissions that grading would change. The weekly quiz lists no questions, as they are in the
 * quiz that quizId names. Its 4 points are the sum of that quiz's three questions, 1 + 2 + 1.
 */
export const firstWorks = (account: Account): Work[] => [
  forStudent(SKETCHES_ID, 'Forces on a kite', {
    instructionsMd: 'Draw the kite alone, with an arrow for **every** force on it.\n\nPhotograph each page.',
    questions: [
      question('1', 4, 'Which forces act on the kite?'),
      question('2', 2, 'Which of them is the strongest?'),
      question('3', 2, 'What happens when the string breaks?'),
      question('4', 1, 'What would change on the Moon?'),
      question('5', 1, 'Draw the forces on the string.'),
    ],
  }),
  forStudent(WEEKLY_QUIZ_ID, 'Weekly quiz', {
    kind: 'quiz',
    quizId: HOMEWORK_QUIZ_ID,
    points: 4,
    dueAt: inDays(0.2),
  }),
  levers(account),
  slopes(),
  spelling(),
];

/**
 * The merge is shallow: a policy in the record replaces the whole default, which is why physics
 * spreads the default into its own. Classes without one share the same policy object, so replace
 * it rather than change it in place.
 */
const classroom = (record: Partial<SchoolClass> & Pick<SchoolClass, 'id' | 'name'>): Classroom => ({
  record: {
    role: 'student',
    joinCode: '',
    joinEnabled: false,
    policy: DEFAULT_CLASS_POLICY,
    counts: { assignments: 0, students: 0, toGrade: 0 },
    ...record,
  },
  members: [],
});

export const newClass = classroom;

/**
 * The class ids have to equal the classId of the assignments in firstWorks, or the two will not
 * meet. The account's user is a student in physics and the teacher in algebra. Student ids count
 * from 1 in the order of STUDENTS, while the members before them show the invited and declined
 * states as well.
 */
export const firstClasses = ({ id, name, email }: Account): Classroom[] => [
  classroom({
    id: 'physics-10b',
    name: 'Physics 10b',
    subject: 'Physics',
    gradeLevel: '10',
    policy: { ...DEFAULT_CLASS_POLICY, tutorMode: 'socratic', allowFinalAnswers: false },
  }),
  {
    ...classroom({
      id: 'algebra-1',
      name: 'Algebra 1',
      subject: 'Mathematics',
      section: 'Period 3',
      gradeLevel: '9',
      role: 'teacher',
      joinCode: 'ALG3P7KX',
      joinEnabled: true,
    }),
    members: [
      { userId: id, name, email, role: 'teacher', status: 'active' },
      { userId: 'mika', name: 'Mika Sato', email: 'mika@school.example', role: 'ta', status: 'active' },
      { userId: 'lea', name: 'Lea Brandt', email: 'lea@school.example', role: 'student', status: 'invited' },
      {
        userId: 'paul',
        name: 'Paul Dubois',
        email: 'paul@school.example',
        role: 'student',
        status: 'declined',
      },
      ...STUDENTS.map((name, index) => ({
        userId: `student-${index + 1}`,
        name,
        email: `student${index + 1}@school.example`,
        role: 'student',
        status: 'active' as const,
      })),
    ],
  },
];

/** Anybody with this code may join. */
export const OPEN_CLASS = { code: 'K7Q2MXP9', id: 'chemistry', name: 'Chemistry for everybody' };
