/*
 * Renders the class screen as a teacher and as a student see it, and the school screen with its
 * totals. One sample class serves both roles: the student versions copy it and replace only the
 * role. No state is kept and nothing is loaded, so what is shown depends on the constants alone.
 */
import type { Assignment, ClassMember, SchoolClass } from '@ruvo/protocol/learning/class-answers';
import { DEFAULT_CLASS_POLICY, DEFAULT_SCHOOL_POLICY } from '@ruvo/protocol/learning/class-policy';
import { ClassBody } from '#/features/learning/classes/ClassBody';
import { SchoolBody } from '#/features/learning/classes/SchoolBody';
import { Specimen } from '#/gallery/Specimen';

/**
 * The policy starts from the defaults and changes two fields, so a new default field reaches this
 * sample by itself. The counts are set by hand and needn't match the short lists below.
 */
const CLASS: SchoolClass = {
  id: 'class',
  name: 'Algebra 1',
  role: 'teacher',
  joinCode: 'ALG3P7KX',
  joinEnabled: true,
  policy: { ...DEFAULT_CLASS_POLICY, tutorMode: 'socratic', allowFinalAnswers: false },
  counts: { students: 30, assignments: 2, toGrade: 24 },
};

/**
 * Fills in a published written task of 10 points without a due date. The extra fields are spread
 * last, so the quiz below becomes a one-point draft.
 */
const work = (id: string, title: string, more: Partial<Assignment>): Assignment => ({
  id,
  title,
  kind: 'written',
  status: 'published',
  dueAt: null,
  points: 10,
  questions: [],
  ...more,
});

/**
 * The due time carries no zone, which JavaScript's Date reads as local time. The first title is
 * long on purpose of layout, and the second task leaves dueAt null.
 */
const ASSIGNMENTS = [
  work('a', 'Lines and slopes, and everything that crosses them on the way', {
    dueAt: '2026-03-08T17:00:00',
  }),
  work('b', 'Weekly quiz', { kind: 'quiz', points: 1, status: 'draft' }),
];

/**
 * The name is also the userId, so two members with one name would share an id. The email is the
 * same for all of them.
 */
const member = (name: string, status: ClassMember['status'], role = 'student'): ClassMember => ({
  userId: name,
  name,
  email: 'lea@oak.test',
  role,
  status,
});

/**
 * Covers the three statuses used here, a second role, and a name written from right to left.
 */
const MEMBERS = [
  member('Lea Brandt', 'invited'),
  member('Paul Dubois', 'declined'),
  member('Mika Sato', 'active', 'ta'),
  member('سارة علي', 'active'),
];

/**
 * The student is shown twice, with and without assignments, to cover the empty list. Both times
 * the members are empty as well.
 */
export const Classes = () => (
  <>
    <Specimen title="For who teaches" bare>
      <ClassBody classroom={CLASS} assignments={ASSIGNMENTS} members={MEMBERS} />
    </Specimen>
    <Specimen title="For who learns" bare>
      <ClassBody classroom={{ ...CLASS, role: 'student' }} assignments={ASSIGNMENTS} members={[]} />
      <ClassBody classroom={{ ...CLASS, role: 'student' }} assignments={[]} members={[]} />
    </Specimen>
    <Specimen title="For who looks after a school" bare>
      <SchoolBody
        school={{
          org: { name: 'Harbour House' },
          counts: { classes: 48, teachers: 31, students: 1234, guardians: 900 },
          usage: { studyMinutes: 5400, weeklyActive: 812 },
          policy: { ...DEFAULT_SCHOOL_POLICY, locks: { ...DEFAULT_SCHOOL_POLICY.locks, tutorMode: true } },
        }}
      />
    </Specimen>
  </>
);
