/*
 * Checks what `accept` returns and which notices it gives when some events can't be saved. The
 * event call, the toast and the clock are replaced, so that the order of notices can be followed
 * without waiting.
 */
import '#/state/testing/mock-phone';
import { abortError } from '@ruvo/client/calls/abort-error';
import { expect, test, vi } from 'vitest';
import { clock } from '#/platform/clock';
import { beginAccount } from '#/state/account/account-signal';
import { accept } from './accepted';

/**
 * Shared by both tests, hence emptied at the start of the second.
 */
const toasts: string[] = [];
vi.mock('#/design/overlays/toast', () => ({
  toast: ({ verbatim }: { verbatim: string }) => toasts.push(verbatim),
}));
// The title picks the outcome: "Coffee" fails, "Lunch" is aborted, others succeed.
vi.mock('#/features/time/events', () => ({
  async acceptEvent({ title }: { title: string }) {
    if (title === 'Coffee') throw new Error("This wasn't saved yet.");
    if (title === 'Lunch') throw abortError('Signed out');
    return {};
  },
}));

/**
 * Holds the delayed notice back until a test calls it.
 */
const after = vi.spyOn(clock, 'after').mockReturnValue(() => {});
const times = { start: '2030-01-06T10:00:00.000Z', end: '2030-01-06T11:00:00.000Z' };
const offers = (...titles: string[]) => new Map(titles.map((title, mark) => [mark, { title, ...times }]));

test('a time that leaves the calendar again is named, unless the account has ended', async () => {
  beginAccount();
  expect(await accept('card', offers('Coffee', 'Lunch'))).toEqual([]);
  expect(toasts).toEqual(["Coffee · This wasn't saved yet."]);
});

// "Walk" succeeds, so the notice about "Coffee" waits for the clock.
test('it is named after what the card says of the others', async () => {
  toasts.length = 0;
  expect(await accept('plan', offers('Coffee', 'Walk'))).toHaveLength(1);
  expect(toasts).toEqual([]);
  after.mock.lastCall?.[1]();
  expect(toasts).toEqual(["Coffee · This wasn't saved yet."]);
});
