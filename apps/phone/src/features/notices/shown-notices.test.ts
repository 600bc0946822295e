/*
 * Runs reconcile against a list of shown notices and a badge number that both live in this test,
 * so that dismissals and badge writes can be read back. The first pass has a chat seen in the
 * middle of the server call, the second is undisturbed.
 */
import '#/state/testing/mock-phone';
import { expect, test, vi } from 'vitest';
import type { Notice } from '#/platform/notice';
import * as notifications from '#/platform/notifications';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { clearDelivered, reconcile } from './shown-notices';

test('an answer that was on its way while somebody saw a chat doesn’t bring its number back', async () => {
  beginAccount();
  let badge = 2;
  let shown = ['session_input', 'automation_needs_input'].map((kind) => ({
    id: kind,
    data: { kind, sessionId: 'seen-chat' },
  })) as unknown as Notice[];
  vi.spyOn(notifications, 'shownNotices').mockImplementation(async () => shown);
  vi.spyOn(notifications, 'dismissNotice').mockImplementation(async (gone) => {
    shown = shown.filter(({ id }) => id !== gone);
  });
  vi.spyOn(notifications, 'badgeCount').mockImplementation(async () => badge);
  vi.spyOn(notifications, 'setBadgeCount').mockImplementation(async (count) => {
    badge = count;
  });
  const needsYou = vi.spyOn(ostrel, 'needsYou');

  // The chat is cleared before the answer comes. Both notices belong to it, yet the badge falls by
  // one, from 2 to 1. The answer's count of 2 is then out of date and must not be written.
  needsYou.mockImplementation(async () => {
    await clearDelivered('seen-chat');
    return { chats: ['seen-chat', 'b'], count: 2 };
  });
  await reconcile();
  expect([shown, badge]).toEqual([[], 1]);

  // Nothing changes the badge during this call, so the server's 3 is taken over.
  needsYou.mockResolvedValue({ chats: ['b', 'c', 'd'], count: 3 });
  await reconcile();
  expect(badge).toBe(3);
});
