/*
 * Checks that syncing brings the phone's planned notices in line with the server's events, even
 * after the app has lost its memory. A map stands in for the phone's notifications and `kept` for
 * the events on the server, so each test changes `kept`, lets the clock run and reads the map. The
 * second test goes through `keepReminders` instead, to see that coming to the foreground is
 * enough.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { expect, test, vi } from 'vitest';
import { allEvents, events } from '#/features/time/events';
import type { NoticePlan } from '#/platform/notice';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn, setForeground } from '#/state/testing/phone';
import { syncReminders } from './sync-reminders';
import { keepReminders } from './TimeBackground';

/**
 * The mocks below are lifted above this line, but touch the map only when their functions are
 * called, by which time it exists.
 */
const planned = new Map<string, NoticePlan>();
vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));
vi.mock('#/platform/notify-access', () => ({ notifyAccess: async () => 'on' }));
vi.mock('#/platform/notifications', () => ({
  setNoticeButtons: async () => {},
  setNoticeChannel: async () => {},
  plannedNotices: async () => [...planned.values()],
  // A plan with the same id replaces the one before, which is how reworded reminders are renewed
  // without a cancel.
  planNotice: async (plan: NoticePlan) => void planned.set(plan.id, plan),
  cancelNotice: async (id: string) => void planned.delete(id),
}));

const network = new UnluckyNetwork(1, false, () => new Response('{}'));
liveOn(network);
const HOUR_MS = 3_600_000;
const inHours = (hours: number) => new Date(network.clock.now() + hours * HOUR_MS).toISOString();
/** Its reminder comes tomorrow. */
const trip = {
  id: 'trip',
  title: 'Trip',
  start: inHours(120),
  end: inHours(121),
  reminders: [96 * 60],
  attendees: [],
} as unknown as CalendarEvent;

let kept: CalendarEvent[] = [];
vi.spyOn(ostrel.time, 'events').mockImplementation(async ({ from, to }) => ({
  events: kept.filter(({ start }) => start >= from && start < to),
}));
vi.spyOn(ostrel.time, 'event').mockImplementation(async (id) => {
  const event = kept.find((one) => one.id === id);
  // `eventOrSeries` takes a 404 for an event that is gone; any other error would be thrown on.
  if (!event) throw new OstrelApiError(404, 'not_found', 'Gone.');
  return event;
});

async function sync() {
  // Not awaited, since its timers only run once the clock is advanced.
  void syncReminders();
  await network.clock.advance(1000);
  // Rounding hides the seconds that each sync takes, so 24 hours stay 24.
  return [...planned.values()].map(({ at = 0 }) => Math.round((at - network.clock.now()) / HOUR_MS));
}

// The lead is 96 hours: a start in 120 hours reminds in 24, one in 121 in 25, and one in 142 in
// 46.
test.each<[what: string, now: CalendarEvent[], hours: number[]]>([
  ['deleted', [], []],
  ['moved by an hour', [{ ...trip, start: inHours(121), end: inHours(122) }], [25]],
  ['moved to another day', [{ ...trip, start: inHours(142), end: inHours(143) }], [46]],
])('of an event far ahead that was %s elsewhere, the phone reminds as it is now', async (_, now, hours) => {
  beginAccount();
  kept = [trip];
  events.hear(trip);
  expect(await sync()).toEqual([24]);
  // The app ends, and knows nothing of it when it begins again.
  allEvents.reset();
  kept = now;
  await sync();
  // Judged only after a second sync, which leaves the first one room to learn what has changed.
  expect(await sync()).toEqual(hours);
  planned.clear();
  allEvents.reset();
});

test('when the app comes back after two days, it reminds of what is near by then, though nothing has changed', async () => {
  beginAccount();
  // Three days ahead is beyond the two that are planned. After 48 hours away only one day is left.
  kept = [{ ...trip, start: inHours(72), end: inHours(73), reminders: null }];
  events.hear(kept[0]);
  const end = keepReminders();
  await network.clock.advance(5000);
  expect(planned.size).toBe(0);
  setForeground(false);
  await network.clock.advance(48 * HOUR_MS);
  setForeground(true);
  await network.clock.advance(5000);
  expect(planned.size).toBe(1);
  end();
});
