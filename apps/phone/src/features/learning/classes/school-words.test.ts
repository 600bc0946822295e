/*
 * Checks the words for a school's counts, policies and errors, including numbers that are missing
 * and settings that are locked.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { DEFAULT_SCHOOL_POLICY } from '@ruvo/protocol/learning/class-policy';
import { expect, test } from 'vitest';
import { countTiles, policyRows, schoolErrorText } from './school-words';

/**
 * Only the study minutes vary. The guardians count is NaN on purpose, to show that it turns into a
 * dash and doesn't upset its neighbours.
 */
const school = (studyMinutes: number) => ({
  org: { name: 'Oak' },
  counts: { classes: 1234, teachers: 3, students: 5, guardians: Number.NaN },
  usage: { studyMinutes, weeklyActive: 4 },
  policy: DEFAULT_SCHOOL_POLICY,
});

test('a school in numbers', () => {
  const values = countTiles(school(0)).map(({ value }) => value);
  expect(values).toEqual(['1,234', '3', '5', '—', '4', '0 min']);
  // Index 5 is the study time tile. Minutes last up to 119, hours begin at 120, and 150 minutes
  // are 2.5 hours, rounded to 3.
  expect([119, 120, 150, Number.NaN].map((minutes) => countTiles(school(minutes))[5]?.value)).toEqual([
    '119 min',
    '2 h',
    '3 h',
    '— min',
  ]);
});

test('what a school has decided, and what its classes may not loosen', () => {
  // One lock of three is set, so just the first row may end in "locked".
  const locks = { tutorMode: true, allowFinalAnswers: false, transcriptsVisible: false };
  const rows = policyRows({ ...DEFAULT_SCHOOL_POLICY, locks });
  expect(rows.map(({ value, locked }) => `${value}${locked ? ' locked' : ''}`)).toEqual([
    "Student's choice locked",
    'Allowed',
    'Off',
    'On',
    '365 days',
    'Off',
  ]);
  expect(schoolErrorText(new OstrelApiError(403, 'forbidden', 'x'))).toBe(
    'School tools need a school admin account.',
  );
  expect(schoolErrorText('x')).toBe("Couldn't load your school. Pull to try again.");
});
