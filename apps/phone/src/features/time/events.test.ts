/*
 * Puts the calendar's records through lost answers, changes made elsewhere and a new start, and
 * checks what is shown, sent and noted. Each test replaces calls of `ostrel.time` with spies, sets
 * something going without waiting for it, and moves the network's clock on until it can have
 * settled. The stores outlive a test, so they are emptied before each.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { markOffline, markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { deeds, marksIn } from '#/state/deeds';
import { endSending, givenBackChanges } from '#/state/records/kept-changes';
import { clearTrustData } from '#/state/storage/trust-stores';
import { liveOn } from '#/state/testing/phone';
import { acceptEvent, allEvents, deleteEvent, events, setView, updateEvent } from './events';
import { plannedRuns } from './planned-runs';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

const { time } = ostrel;
const network = new UnluckyNetwork(1, false, () => new Response('{}'));
const { clock } = network;
const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;
/**
 * Counts from the clock at the moment of the call: `lunch` is fixed when the module loads, so the
 * same hour asked for inside a test is a little later.
 */
const at = (hour: number) => new Date(clock.now() + hour * HOUR_MS).toISOString();
const lunch = {
  id: 'row~monday',
  title: 'Lunch',
  start: at(12),
  end: at(13),
  attendees: [],
  updatedAt: at(0),
} as unknown as CalendarEvent;

/** The calendar knows these, and nothing else. */
async function load(...rows: CalendarEvent[]) {
  const answer = vi.spyOn(time, 'events').mockResolvedValue({ events: rows });
  void allEvents.start();
  await clock.advance(1000);
  return answer;
}

/**
 * This leaves open whether the server did it, whereas `gone` is the server's own word.
 */
const lost = () => Promise.reject(new TypeError('Network request failed'));
const gone = () => Promise.reject(new OstrelApiError(404, 'not_found', 'Gone.'));

beforeEach(async () => {
  vi.restoreAllMocks();
  liveOn(network);
  endAccount();
  // Comes between the two accounts, so that the new one finds no view, no reminded days and no
  // loaded windows from the test before.
  allEvents.reset();
  void clearTrustData();
  beginAccount();
  await clock.advance(1000);
});

test('a calendar asks for what it shows once, and again when something may have changed', async () => {
  const answer = { events: [lunch], occurrences: [{ automationId: 'news', at: at(8), name: 'News' }] };
  const asked = vi.spyOn(time, 'events').mockResolvedValue(answer);
  const now = clock.now();
  // Day 0 wants 7 days on either side, -7 to 8. Day 1 wants -6 to 9, so only the gap from 8 to 9
  // is asked for. Day 0 again is covered, which makes two requests.
  for (const day of [0, 1, 0]) {
    setView(now + day * DAY_MS, now + (day + 1) * DAY_MS);
    await clock.advance(10);
  }
  expect(asked).toHaveBeenCalledTimes(2);
  expect([events.get().rows.size, plannedRuns.get().rows.size]).toEqual([1, 1]);

  asked.mockRejectedValueOnce(new TypeError('Network request failed')).mockResolvedValue({ events: [] });
  setView(now + 30 * DAY_MS, now + 31 * DAY_MS);
  await clock.advance(10);
  expect([asked.mock.calls.length, typeof events.get().failure]).toEqual([3, 'string']);
  await clock.advance(6000);
  expect([asked.mock.calls.length, events.get().failure]).toEqual([4, null]);
  // Nothing counts as loaded after this, so the hours ahead and the days 23 to 38 are asked for
  // separately: 4 + 2 = 6. Lunch lies in the first stretch and is missing from its answer, so its
  // row goes.
  void allEvents.reload();
  await clock.advance(10);
  expect([asked.mock.calls.length, events.get().rows.size]).toEqual([6, 0]);
});

test('a lost answer to a change of a whole row is found by another id', async () => {
  const rest = { ...lunch, id: 'rest~monday', title: 'Dinner', updatedAt: at(1) };
  // From here on the calendar answers as if the update had been done and only the news of it lost.
  (await load(lunch)).mockResolvedValue({ events: [rest] });
  const update = vi.spyOn(time, 'updateEvent').mockImplementation(lost);
  vi.spyOn(time, 'event').mockImplementation(gone);
  const changed = updateEvent(lunch, { title: 'Dinner' }, 'following');
  await clock.advance(10_000);
  expect(await changed).toEqual(rest);
  expect([update.mock.calls.length, events.find(lunch.id)?.title]).toEqual([1, 'Dinner']);
});

test('an event that was changed elsewhere while the phone was offline is not deleted, and shows how it is now', async () => {
  await load(lunch);
  markOffline();
  const event = vi.spyOn(time, 'event').mockImplementation(lost);
  const remove = vi.spyOn(time, 'deleteEvent').mockResolvedValue(undefined);
  const removed = deleteEvent(lunch, 'this').catch(String);
  expect(events.get().rows.size).toBe(0);
  await clock.advance(60_000);
  // The title is part of what `about` gives for a removal, so this difference alone is enough to
  // refuse it, though `updatedAt` is the same.
  const now = { ...lunch, title: 'Lunch with the new boss' };
  event.mockResolvedValue(now);
  markOnline();
  await clock.advance(10_000);
  expect(await removed).toMatch('changed elsewhere');
  expect([remove.mock.calls.length, events.find(lunch.id)]).toEqual([0, now]);
});

test('what a card offered is marked there once it stands in the calendar, also after another start', async () => {
  vi.spyOn(time, 'events').mockResolvedValue({ events: [] });
  const create = vi.spyOn(time, 'createEvent').mockImplementation(() => new Promise(() => {}));
  const offer = { title: 'Focus', start: at(1), end: at(2), card: { place: 'card', mark: 0 } };
  acceptEvent(offer).catch(() => {});
  await clock.advance(5000);
  // Up to `beginAccount` this acts as another start while the creation is still unanswered. The
  // offer outlives it, and its mark waits until the event is found.
  endAccount();
  allEvents.reset();
  endSending();
  beginAccount();
  expect(deeds.at('card')).toBeUndefined();

  const focus = { ...lunch, id: 'focus', title: 'Focus', start: offer.start, end: offer.end };
  vi.spyOn(time, 'events').mockResolvedValue({ events: [focus] });
  void allEvents.start();
  await clock.advance(5000);
  expect([create.mock.calls.length, marksIn(deeds.at('card'))]).toEqual([1, [0]]);
  expect(create).toHaveBeenCalledWith({ title: 'Focus', start: offer.start, end: offer.end });
  expect(givenBackChanges()).toEqual([]);
});

test('what another device has accepted is not added again, whichever of the free times that was', async () => {
  const create = vi.spyOn(time, 'createEvent');
  const there = { ...lunch, id: 'there', title: 'Focus', start: at(30), end: at(31) };
  vi.spyOn(time, 'events').mockResolvedValue({ events: [there] });
  const [first, second] = [at(2), at(30)];
  const offer = { title: 'Focus', start: first, end: at(3) };
  // The first would take hour 2 or hour 30, so the search spans both and meets `there`. What is
  // noted is the start of the event found, `second`, and not the `mark` given. The other offer has
  // no choice and notes its own 2.
  const accepted = [
    acceptEvent({ ...offer, card: { place: 'times', mark: first, choice: [first, second] } }),
    acceptEvent({ ...offer, start: second, end: at(31), card: { place: 'plan', mark: 2 } }),
  ];
  await clock.advance(5000);
  expect((await Promise.all(accepted)).map((event) => event?.id)).toEqual(['there', 'there']);
  expect([marksIn(deeds.at('times')), marksIn(deeds.at('plan'))]).toEqual([[second], [2]]);
  expect(create).not.toHaveBeenCalled();
});
