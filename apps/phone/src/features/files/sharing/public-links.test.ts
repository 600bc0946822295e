/*
 * Checks how stopPublicLinks treats a refusal while it works through several links: one that is
 * already gone counts as stopped, any other trouble fails the call. The server, the haptics and
 * the clipboard are replaced.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { stopPublicLinks } from './public-links';

/**
 * Vitest moves vi.mock above the imports; vi.hoisted makes these exist by then.
 */
const { revokeFileLink, listFileLinks } = vi.hoisted(() => ({
  revokeFileLink: vi.fn(async (_id: string) => {}),
  // An empty list tells stopLink's look-up that the link is gone.
  listFileLinks: async () => [],
}));
vi.mock('#/state/connection/ostrel', () => ({ ostrel: { revokeFileLink, listFileLinks } }));
vi.mock('#/design/buttons/haptic', () => ({ haptic: { success() {} } }));
vi.mock('#/platform/clipboard', () => ({}));

const links = ['a', 'b', 'c'].map((id) => ({ id, url: '', expiresAt: '' }));

test('a link that another device has stopped keeps no other alive', async () => {
  beginAccount();
  // Fails for the first call only, so 'a' is refused while 'b' and 'c' go through.
  revokeFileLink.mockRejectedValueOnce(new OstrelApiError(404, 'not_found', 'There is no such link.'));
  expect(await stopPublicLinks('f_plan', links)).toBe(3);
  // The refused link is counted too, and each was tried once, in order.
  expect(revokeFileLink.mock.calls).toEqual([['a'], ['b'], ['c']]);
});

test('a link that could not be stopped may still work', async () => {
  // One refusal out of three is enough: the caller gets an error and no count.
  revokeFileLink.mockRejectedValueOnce(new OstrelApiError(429, 'rate_limited', 'Slow down.'));
  await expect(stopPublicLinks('f_plan', links)).rejects.toThrow('The link may still work.');
});
