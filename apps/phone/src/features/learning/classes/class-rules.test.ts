/*
 * Checks the order in which a class lists its members and when it has something to say about
 * tutoring.
 */
import { DEFAULT_CLASS_POLICY } from '@ruvo/protocol/learning/class-policy';
import { expect, test } from 'vitest';
import { rosterOrder, tutoringLine } from './class-rules';

test('who was invited stands first, and teachers nowhere', () => {
  const member = (name: string, status: 'invited' | 'declined' | 'active', role = 'student') => ({
    userId: name,
    name,
    email: '',
    role,
    status,
  });
  // By name alone the order would be A, B, C. Expecting B, C, A shows that status decides first,
  // and D drops out for the role although "active" is listed.
  const members = [
    member('A', 'active'),
    member('B', 'invited'),
    member('C', 'declined'),
    member('D', 'active', 'teacher'),
  ];
  expect(rosterOrder(members).map(({ name }) => name)).toEqual(['B', 'C', 'A']);
});

test('a class says how it is tutored only when that is fixed', () => {
  expect(tutoringLine(DEFAULT_CLASS_POLICY)).toBeNull();
  expect(tutoringLine({ ...DEFAULT_CLASS_POLICY, tutorMode: 'socratic', allowFinalAnswers: false })).toBe(
    'Ruvo uses socratic mode in this class and gives hints, not final answers.',
  );
});
