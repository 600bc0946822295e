import { expect, it } from 'vitest';
import { AUTO_ACTION_INFO, AUTO_ACTIONS } from './auto-actions';
import {
  type AutoAllow,
  autoAllowed,
  autoAllowList,
  DEFAULT_AUTO_ALLOW,
  loosensAutoAllow,
  normalizeAutoAllow,
} from './auto-allow';

const record = (all: boolean, changes: Partial<AutoAllow['actions']> = {}): AutoAllow => ({
  ...DEFAULT_AUTO_ALLOW,
  all,
  actions: { ...DEFAULT_AUTO_ALLOW.actions, ...changes },
});

it('never allows payments, whatever the record says', () => {
  const paying = record(true, { payments: true });
  expect(autoAllowed(paying, 'payments')).toBe(false);
  expect(normalizeAutoAllow(paying)).toEqual(DEFAULT_AUTO_ALLOW);
  expect(normalizeAutoAllow(DEFAULT_AUTO_ALLOW)).toBe(DEFAULT_AUTO_ALLOW);
});

it('lists and describes the actions in one order', () => {
  expect(autoAllowList(DEFAULT_AUTO_ALLOW)).toEqual(AUTO_ACTIONS.filter((action) => action !== 'payments'));
  expect(AUTO_ACTION_INFO.map((info) => info.key)).toEqual(AUTO_ACTIONS);
});

it.each([
  ['everything instead of each one', record(false), record(true), true],
  ['one more action', record(false, { install: false }), record(false), true],
  ['one action fewer', record(false), record(false, { install: false }), false],
  ['payments', record(false), record(false, { payments: true }), false],
])('tells whether allowing %s loosens the record', (_, before, after, loosens) => {
  expect(loosensAutoAllow(before, after)).toBe(loosens);
});
