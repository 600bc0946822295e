/*
 * Checks the two pure functions that decide about the greeting: which sheet an occasion calls for,
 * and whether an account is new.
 */
import { DEFAULT_SETTINGS } from '@ruvo/protocol/account/settings';
import { expect, test } from 'vitest';
import { isNewcomer, sheetFor } from './sheet-for';

/**
 * Somebody known not to be new, at rest, on a phone that hasn't shown the tips. Each row below
 * changes only what it names, so the empty row gives the tips.
 */
const quiet = { newcomer: false, answered: false, asked: false, seen: false, atRest: true };

test.each([
  ['a newcomer is asked', { newcomer: true }, 'interests'],
  ['once', { newcomer: true, answered: true, seen: true }, null],
  ['also on a phone that others have used', { newcomer: true, seen: true }, 'interests'],
  ['nothing comes before it is clear who that is', { newcomer: null }, null],
  ['or in the middle of something', { newcomer: true, atRest: false }, null],
  ['everybody else sees the tips', {}, 'tips'],
  ['once for each phone', { seen: true }, null],
  ['or whenever they like', { seen: true, asked: true, newcomer: null, atRest: false }, 'tips'],
])('%s', (_, occasion, sheet) => expect(sheetFor({ ...quiet, ...occasion })).toBe(sheet));

test('somebody is new without chats and without an answer, once the server has said both', () => {
  const fresh = { sessions: [], sessionsLoaded: true, settings: DEFAULT_SETTINGS, fromCache: false };
  // The date alone counts as an answer: interests stay empty for whoever skipped.
  const onboarding = { seenAt: '2027-01-01T10:00:00.000Z', interests: [] };
  expect(isNewcomer(fresh)).toBe(true);
  expect(isNewcomer({ ...fresh, settings: { ...DEFAULT_SETTINGS, onboarding } })).toBe(false);
  // Null, not false: false would let the tips come up before it is known whether the question
  // should.
  expect(isNewcomer({ ...fresh, sessionsLoaded: false })).toBe(null);
  expect(isNewcomer({ ...fresh, settings: null })).toBe(null);
});
