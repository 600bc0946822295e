import '#/state/testing/mock-phone';
import { abortError } from '@ruvo/client/calls/abort-error';
import { expect, test, vi } from 'vitest';
import { accept } from './accepted';

const toasts: string[] = [];
vi.mock('#/design/overlays/toast', () => ({
  toast: ({ verbatim }: { verbatim: string }) => toasts.push(verbatim),
}));
const failures = [new Error("This wasn't saved yet."), abortError('Signed out')];
vi.mock('#/features/time/events', () => ({ acceptEvent: async () => Promise.reject(failures.shift()) }));

test('a time that leaves the calendar again is named, unless the account has ended', async () => {
  const times = { start: '2030-01-06T10:00:00.000Z', end: '2030-01-06T11:00:00.000Z' };
  const offers = ['Coffee', 'Lunch'].map((title, mark) => [mark, { title, ...times }] as const);
  expect(await accept('card', new Map(offers))).toBe(0);
  expect(toasts).toEqual(["Coffee · This wasn't saved yet."]);
});
