/*
 * Checks the rules for class and school policies, from locks and merging to reading a stored
 * policy, together with question labels, scores and join codes. Most policy cases start from a
 * school built by merging a few defaults and locks into DEFAULT_SCHOOL_POLICY.
 */
import { expect, test } from 'vitest';
import {
  DEFAULT_SCHOOL_POLICY,
  effectiveClassPolicy,
  initialClassPolicy,
  lockedViolations,
  mergeSchoolPolicy,
  type SchoolPolicy,
  SchoolPolicyPatch,
  schoolPolicyFrom,
} from './class-policy';
import { questionLabel, questionScore } from './grading-records';
import { EduProfilePatch, JOIN_CODE_RE, normalizeJoinCode } from './school-records';

const school = (defaults: object, locks: object = {}): SchoolPolicy =>
  mergeSchoolPolicy(DEFAULT_SCHOOL_POLICY, { defaults, locks });

test('a lock is a floor: a class may be stricter, never looser', () => {
  const strict = school(
    { tutorMode: 'explain', allowFinalAnswers: false, transcriptsVisible: true },
    { tutorMode: true, transcriptsVisible: true },
  );
  const modes = ['student_choice', 'cram', 'explain', 'socratic'] as const;
  const held = modes.map((tutorMode) => effectiveClassPolicy(strict, { tutorMode }).policy.tutorMode);
  // The floor "explain" ranks 2, so "student_choice" (0) and "cram" (1) are raised to it, while
  // "socratic" (3) stays.
  expect(held).toEqual(['explain', 'explain', 'explain', 'socratic']);
  const { policy, locks } = effectiveClassPolicy(strict, {
    allowFinalAnswers: true,
    transcriptsVisible: false,
  });
  // The school presets allowFinalAnswers to false but does not lock it, so the class's own true
  // holds.
  expect(policy).toMatchObject({ allowFinalAnswers: true, transcriptsVisible: true });
  expect([...locks]).toEqual(['tutorMode', 'transcriptsVisible']);
  // A new class starts from the school's defaults, so it takes over the unlocked false as well;
  // "cram" is still raised to the locked floor.
  expect(initialClassPolicy(strict, { tutorMode: 'cram' })).toMatchObject({
    tutorMode: 'explain',
    allowFinalAnswers: false,
  });
  // The order is that of SCHOOL_POLICY_FIELDS, not of the change's keys.
  expect(lockedViolations(strict, { transcriptsVisible: false, tutorMode: 'cram' })).toEqual([
    'tutorMode',
    'transcriptsVisible',
  ]);
  expect(lockedViolations(strict, { allowFinalAnswers: true })).toEqual([]);
});

test('a change leaves what it does not name', () => {
  const before = school({ tutorMode: 'socratic' }, { tutorMode: true, allowFinalAnswers: true });
  const change = SchoolPolicyPatch.parse({ locks: { allowFinalAnswers: false }, lms: { passback: true } });
  // The patch must not fill in defaults: a tutorMode lock of false added here would overwrite the
  // school's true in the merge.
  expect(change).toEqual({ locks: { allowFinalAnswers: false }, lms: { passback: true } });
  const after = mergeSchoolPolicy(before, change);
  expect(after.locks).toEqual({ tutorMode: true, allowFinalAnswers: false, transcriptsVisible: false });
  expect(after.defaults.tutorMode).toBe('socratic');
});

test('a policy with a wrong member counts for nothing', () => {
  // A retention of 10 days is below the minimum of 30. The whole policy then falls back to the
  // defaults, so the valid guardiansEnabled is lost too.
  expect(schoolPolicyFrom({ edu: { retentionDays: 10, guardiansEnabled: true } })).toEqual(
    DEFAULT_SCHOOL_POLICY,
  );
  expect(schoolPolicyFrom({ edu: { guardiansEnabled: true } }).guardiansEnabled).toBe(true);
  expect(EduProfilePatch.safeParse({ theme: 'dark' }).success).toBe(false);
});

test('labels lose the word that stands before their number', () => {
  // The word goes only when a digit follows, after optional punctuation; "Quiz 1", "Ques 4" and a
  // lone "Q" therefore stay whole.
  const labels = [
    'Q1',
    'Question 2b',
    '#3',
    'q.4',
    'Q 5)',
    'Question: 3',
    'Q-2',
    'Quiz 1',
    'Ques 4',
    'Q',
    '1.',
  ];
  expect(labels.map(questionLabel)).toEqual([
    '1',
    '2b',
    '3',
    '4',
    '5)',
    '3',
    '2',
    'Quiz 1',
    'Ques 4',
    'Q',
    '1.',
  ]);
});

test('marks are taken off or added, within the points of the question', () => {
  const score = (kind: 'deduction' | 'credit', ...points: number[]) =>
    questionScore(
      10,
      [{ kind }],
      points.map((value) => ({ points: value })),
      [],
    );
  // 10 - 2 - 3 + 1 gives 6, and 10 - 15 is held at 0.
  expect([score('deduction', -2, -3, 1), score('deduction', -15)]).toEqual([6, 0]);
  // Credits start from 0: 8 + 5 is capped at 10, and a third of 10 is rounded to two decimals.
  expect([score('credit', 3, 4), score('credit', 8, 5), score('credit', 10 / 3)]).toEqual([7, 10, 3.33]);
});

test('class codes are cleaned while somebody types them', () => {
  expect(['k7q-2mxp 9', 'ABCDEFGHIJ', 'ß', 'k٧q๒', 'Ｋ７'].map(normalizeJoinCode)).toEqual([
    'K7Q2MXP9',
    'ABCDEFGH',
    'SS',
    'K7Q2',
    'K7',
  ]);
  expect(['K7Q2MXP9', 'K7Q2MXP0', 'K7Q2MXP', 'k7q2mxp9'].map((code) => JOIN_CODE_RE.test(code))).toEqual([
    true,
    false,
    false,
    false,
  ]);
});
