/*
 * Checks what a person is told before signing out: the mocked storage is filled, and the message
 * handed to the mocked dialog is read back. The single test goes through three stages on the same
 * storage, each adding to what the last one left, so their order matters.
 */
import '#/state/testing/mock-phone';
import { expect, test, vi } from 'vitest';
import { confirm } from '#/design/overlays/dialog';
import { textOf } from '#/design/text/verbatim';
import { keep } from '#/state/records/kept-changes';
import { texts } from '#/state/testing/phone';
import { askToSignOut } from './ask-to-sign-out';

vi.mock('#/design/overlays/dialog', () => ({ confirm: vi.fn(async () => true) }));

async function said() {
  await askToSignOut();
  // The mock keeps its earlier calls, so the latest one belongs to this question.
  return textOf(vi.mocked(confirm).mock.lastCall?.[0].message ?? '');
}

test('who signs out hears of all that goes with it, and of nothing else', async () => {
  // Both keys exist but hold empty lists, which must not count as something to lose.
  for (const key of ['morvane.places.reminders.v1', 'ostrel.drafts.homework.v1']) texts.set(key, '[]');
  expect(await said()).toMatch(/deleted from this device\.$/);
  texts.set('morvane.places.reminders.v1', '[{"id":"a"}]');
  expect(await said()).toMatch(/Also deleted: place reminders\.$/);
  texts.set('ostrel.drafts.homework.v1', '{"levers":{}}');
  await keep({ key: 'k', of: 'events', name: 'new', id: 'a', wish: {}, from: null, wasTried: false });
  expect(await said()).toMatch(
    /: place reminders, homework photos, changes that wait for signal, such as a new appointment\.$/,
  );
});
