/*
 * Checks that lost changes told in quick succession add up in one lasting toast, grouped by
 * reason.
 */
import { expect, test, vi } from 'vitest';
import { tellLost } from './tell-failure';

const toasts: string[] = [];
vi.mock('#/design/overlays/toast', () => ({
  toast: ({ verbatim }: { verbatim: string }, _: string, { lasts }: { lasts?: boolean }) =>
    lasts && toasts.push(verbatim),
}));

test('of several changes that came to nothing, the last notice names each', () => {
  const lose = (title: string, why: string) => tellLost(new Error(why), { from: { title }, wish: {} });
  // Lunch and Dentist share a reason and so a line; the repeated Dentist is named once, and
  // Concert gets its own line.
  lose('Lunch', 'Changed elsewhere.');
  lose('Dentist', 'Changed elsewhere.');
  lose('Dentist', 'Changed elsewhere.');
  lose('Concert', 'Deleted elsewhere.');
  expect(toasts.at(-1)).toBe('Lunch · Dentist · Changed elsewhere.\nConcert · Deleted elsewhere.');
});
