/*
 * Runs the calendar status against mocked server calls, to see what remains when changes are
 * refused, wait offline or meet an unreadable answer. The tests share one calendarStatus store.
 * The second resets it, as the first leaves a settings request in it that never ends.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { Calendar } from '@ruvo/protocol/time/calendar';
import { expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { markOffline, markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn } from '#/state/testing/phone';
import { calendarStatus, getStatus, patchCalendar, setCalendarSettings } from './calendar-status';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

test('one calendar is the default, and stays it when each new choice is refused; other changes stand', async () => {
  const network = new UnluckyNetwork(1, false, () => new Response('{}'));
  liveOn(network);
  beginAccount();
  const calendars = ['own', 'work', 'family'].map(
    (id) => ({ id, visible: true, isDefault: id === 'own' }) as Calendar,
  );
  vi.spyOn(ostrel.time, 'calendarStatus').mockResolvedValue({ accounts: [], calendars });
  vi.spyOn(ostrel.time, 'updateCalendar').mockRejectedValue(new OstrelApiError(403, 'refused', 'No.'));
  // This promise never settles, so weekStart 1 has to show without any answer from the server.
  vi.spyOn(ostrel.time, 'updateSettings').mockReturnValue(new Promise(() => {}));
  await calendarStatus.reload();
  const defaults = () =>
    getStatus()
      .calendars.filter(({ isDefault }) => isDefault)
      .map(({ id }) => id);

  // Both choices are made before either is answered. Work takes the default from own, then family
  // takes it from work, so one is left. Once both are refused, own has it again.
  for (const calendar of calendars.slice(1)) void patchCalendar(calendar, { isDefault: true });
  void setCalendarSettings({ weekStart: 1 });
  expect(defaults()).toEqual(['family']);
  await network.clock.advance(1000);
  expect([defaults(), getStatus().settings.weekStart]).toEqual([['own'], 1]);
});

test('a default that was chosen offline leaves a later choice of another device', async () => {
  const network = new UnluckyNetwork(1, false, () => new Response('{}'));
  liveOn(network);
  calendarStatus.reset();
  beginAccount();
  const withDefault = (chosen: string) => ({
    accounts: [],
    calendars: ['own', 'work', 'family'].map(
      (id) => ({ id, name: id, isDefault: id === chosen }) as Calendar,
    ),
  });
  const status = vi.spyOn(ostrel.time, 'calendarStatus').mockResolvedValue(withDefault('own'));
  // Clears the calls counted so far, so that the check at the end sees those of this test alone.
  const update = vi.spyOn(ostrel.time, 'updateCalendar').mockClear();
  await calendarStatus.reload();
  markOffline();
  status.mockRejectedValue(new TypeError('Network request failed'));
  void patchCalendar(withDefault('own').calendars[1] as Calendar, { isDefault: true });
  await network.clock.advance(60_000);
  // Meanwhile the server's default has moved from own to family. The waiting choice of work was
  // made over own, so it must be dropped without a request.
  status.mockResolvedValue(withDefault('family'));
  markOnline();
  await network.clock.advance(10_000);
  expect(update).not.toHaveBeenCalled();
  expect(getStatus().calendars.find(({ isDefault }) => isDefault)?.id).toBe('family');
});

test('an answer that nobody can read takes no calendar away', async () => {
  beginAccount();
  const answer = vi.spyOn(ostrel.time, 'calendarStatus').mockResolvedValue({ accounts: [], calendars: [] });
  await calendarStatus.reload();
  const known = getStatus();
  // An answer of null has no calendars, so parse rejects it instead of making an empty status.
  answer.mockResolvedValue(null as never);
  await calendarStatus.reloadOne(known.id).catch(() => {});
  // toBe compares identity: the very same object must still be there, not an equal one.
  expect(getStatus()).toBe(known);
});
