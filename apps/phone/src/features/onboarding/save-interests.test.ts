/*
 * Follows saveInterests through the account store and a spied server: once with a choice made
 * offline, once with a skip that finds an earlier answer.
 */
import '#/state/testing/mock-phone';
import { DEFAULT_SETTINGS } from '@ruvo/protocol/account/settings';
import { expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { markOffline, markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { saveInterests } from './save-interests';

test('interests that can’t be saved count all the same, and are saved once the network is back', async () => {
  beginAccount();
  setState({ settings: DEFAULT_SETTINGS });
  const update = vi.spyOn(ostrel, 'updateSettings');
  update.mockImplementation(async (change) => ({ ...DEFAULT_SETTINGS, ...change }));
  markOffline();
  // Resolves although nothing was sent: the failure goes to the retry, and the store holds the
  // choice already.
  await saveInterests(['travel']);
  expect(getState().settings?.onboarding.interests).toEqual(['travel']);
  expect(update).not.toHaveBeenCalled();
  markOnline();
  await vi.waitFor(() => expect(update).toHaveBeenCalledOnce());
  expect(getState().settings?.onboarding.interests).toEqual(['travel']);
});

test('who skips the question where another device has answered it keeps that answer', async () => {
  beginAccount();
  setState({ settings: DEFAULT_SETTINGS });
  const onboarding = { seenAt: '2026-05-01T10:00:00.000Z', interests: ['travel' as const] };
  vi.spyOn(ostrel, 'settings').mockResolvedValue({ ...DEFAULT_SETTINGS, onboarding });
  // The spy may still hold the call counted in the test above.
  const update = vi.spyOn(ostrel, 'updateSettings').mockClear();
  // An empty list makes saveInterests read the server's settings first. They have a seenAt, so
  // nothing is sent, and the onboarding just put in the store gives way to the server's.
  await saveInterests([]);
  expect(update).not.toHaveBeenCalled();
  expect(getState().settings?.onboarding).toEqual(onboarding);
});
