/*
 * Checks that two quick choices of a default calendar, both refused by the server, end with the
 * calendar that was the default before them. It fills the store through loadStatus, makes both
 * choices at once, and looks at the default before and after the refusals.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { settle } from '@ruvo/client/testing/manual-clock';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { Calendar } from '@ruvo/protocol/time/calendar';
import { expect, test, vi } from 'vitest';
import { loadStatus } from '#/features/time/time-loads';
import { getTime, resetTime } from '#/features/time/time-store';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn } from '#/state/testing/phone';
import { patchCalendar } from './patch-calendar';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

const { time } = ostrel;

test('when each new choice of a default is refused, the calendar that was it stays it', async () => {
  liveOn(new UnluckyNetwork(1, false, () => new Response()));
  endAccount();
  resetTime();
  beginAccount();
  const calendars = ['own', 'work', 'family'].map(
    (id) => ({ id, visible: true, isDefault: id === 'own' }) as Calendar,
  );
  // This answer also serves the reload after the last refusal, and it still names 'own' as the
  // default.
  vi.spyOn(time, 'calendarStatus').mockResolvedValue({ accounts: [], calendars } as never);
  vi.spyOn(time, 'updateCalendar').mockRejectedValue(new OstrelApiError(403, 'refused', 'No.'));
  await loadStatus();
  const shown = () =>
    getTime()
      .calendars.filter(({ isDefault }) => isDefault)
      .map(({ id }) => id);

  // Both calls run before either refusal arrives, so the second takes 'work' for the former
  // default.
  const choices = calendars.slice(1).map((calendar) => patchCalendar(calendar, { isDefault: true }));
  expect(shown()).toEqual(['family']);
  await Promise.all(choices);
  // The reload is not part of the awaited promises.
  await settle();
  // Taking back 'family' alone would lead to 'work', which was refused too; only the reload brings
  // back 'own'.
  expect(shown()).toEqual(['own']);
});
