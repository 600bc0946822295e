// What is done to one event of a row, after the row got other ids.

import '#/state/testing/mock-phone';
import { addDays, addMinutes } from '@ruvo/client/time/days';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { markOffline, markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { clearTrustData } from '#/state/storage/trust-stores';
import { liveOn } from '#/state/testing/phone';
import { eventInPlaceOf } from './event-rows';
import { allEvents, deleteEvent, eventById, events, setView, updateEvent } from './events';
import { SeriesServer } from './testing/series-server';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

let server: SeriesServer;
/** The first events of a row. */
type Three = [CalendarEvent, CalendarEvent, CalendarEvent];
/**
 * Undefined until beforeEach has loaded them. Afterwards they stay as they were first loaded, so a
 * test can act on a row that the server has changed since.
 */
let [first, second, third] = [] as unknown as Three;
/**
 * Edits get on only while this clock moves, so tests start them first and await them together with
 * it, or after it.
 */
const pass = (ms: number) => server.network.clock.advance(ms);
/**
 * Moves both ends, so the length stays; negative minutes move it earlier.
 */
const later = ({ start, end }: CalendarEvent, minutes: number) => ({
  start: new Date(addMinutes(Date.parse(start), minutes)).toISOString(),
  end: new Date(addMinutes(Date.parse(end), minutes)).toISOString(),
});
/**
 * What the server has, not what the app shows. The range hangs on the first loaded times, from
 * just before the first Yoga to a day after the third, wherever they were moved since.
 */
const inCalendar = () => server.between(Date.parse(first.start) - 1, addDays(Date.parse(third.start), 1));

beforeEach(async () => {
  server = new SeriesServer(1, () => {});
  const { network } = server;
  network.unlucky = false;
  liveOn(network);
  // What was noted by the clock of another test counts no more.
  markOffline();
  markOnline();
  // Only Date is faked, starting at the network's time; real timers go on.
  vi.useFakeTimers({ toFake: ['Date'], now: network.clock.now() });
  // From here on, calls through `ostrel.time` reach this test's server.
  Object.assign(ostrel, { time: server.api });
  const now = network.clock.now();
  // Weekly from tomorrow, it falls on days 1, 8 and 15 of the 21 that are in view, which gives the
  // three rows taken below.
  server.add({
    title: 'Yoga',
    start: new Date(addDays(now, 1)).toISOString(),
    durationMin: 60,
    recurrence: ['RRULE:FREQ=WEEKLY'],
  });
  endAccount();
  allEvents.reset();
  void clearTrustData();
  beginAccount();
  setView(now, addDays(now, 21));
  void allEvents.start();
  await pass(5000);
  [first, second, third] = [...events.get().rows.values()].slice(0, 3) as Three;
});
afterAll(() => void vi.useRealTimers());

test('a later event that was deleted offline stays so after all of its row were moved', async () => {
  markOffline();
  server.isNear = false;
  // The move comes first and gives the events other times, so the deletion has to find its event
  // again by row and day.
  const changes = [updateEvent(first, later(first, 15), 'all'), deleteEvent(second, 'this')];
  await pass(60_000);
  server.isNear = true;
  markOnline();
  await Promise.all([...changes, pass(60_000)]);
  expect(inCalendar().map(({ start }) => start)).toEqual([later(first, 15).start, later(third, 15).start]);
});

test('what was written offline reaches the rest of a row that was split before it', async () => {
  markOffline();
  server.isNear = false;
  // The second change splits the row, so the third event belongs to the new one when its notes are
  // sent. The last change then removes only the event at which it was split.
  const changes = [
    updateEvent(first, { title: 'Pilates' }, 'all'),
    updateEvent(second, { title: 'Pilates for two' }, 'following'),
    updateEvent(third, { notes: 'Bring the mat' }, 'this'),
    deleteEvent(second, 'this'),
  ];
  await pass(60_000);
  server.isNear = true;
  markOnline();
  await Promise.all([...changes, pass(60_000)]);
  expect(inCalendar().map(({ title, notes }) => [title, notes])).toEqual([
    ['Pilates', null],
    ['Pilates for two', 'Bring the mat'],
  ]);
});

test.each([
  ['moved', 'all', (event: CalendarEvent) => later(event, 15)],
  ['split', 'following', () => ({ title: 'Pilates' })],
] as const)(
  'an event whose row was %s elsewhere is not deleted unseen, and can be found',
  async (_, scope, patchOf) => {
    server.change(second.id, scope, patchOf(second));
    // The rejection becomes text at once, so it can be matched later and doesn't go unhandled
    // while the clock moves.
    const removed = deleteEvent(third, 'this').catch(String);
    await pass(60_000);
    expect(await removed).toMatch('changed elsewhere');
    expect(inCalendar()).toHaveLength(3);
    // The moved one is found by its title, 15 minutes away rather than a week; the renamed one by
    // its unchanged start.
    const found = eventInPlaceOf(third);
    await pass(5000);
    expect(await found).toMatchObject({ id: inCalendar()[2]?.id });
  },
);

test('what is done to a single event that was just made weekly elsewhere reaches only that day', async () => {
  const [lunch, walk] = ['Lunch', 'Walk'].map((title) =>
    server.add({ title, start: later(first, 120).start, durationMin: 60 }),
  ) as [CalendarEvent, CalendarEvent];
  // The app must know both as single events before the server makes them weekly, and isn't told of
  // that.
  void allEvents.reload();
  await pass(5000);
  for (const { id } of [lunch, walk]) server.change(id, 'this', { recurrence: ['RRULE:FREQ=WEEKLY'] });
  const changes = [deleteEvent(lunch, 'this'), updateEvent(walk, { title: 'Long walk' }, 'this')];
  await Promise.all([...changes, pass(5000)]);
  const titles = inCalendar().map(({ title }) => title);
  // Each would stand there three times. One Lunch is gone and one Walk renamed, so the change
  // didn't reach the other weeks.
  expect(titles.filter((title) => title !== 'Yoga')).toEqual(['Lunch', 'Lunch', 'Long walk', 'Walk', 'Walk']);
  await Promise.all([events.reloadOne(walk.id), pass(5000)]);
  // The old id now names the whole row, so no single event may stay under it.
  expect(events.get().rows.has(walk.id)).toBe(false);
});

test.each([
  ['all were moved on that day', 'all', 15, 1],
  ['all were moved to the next day', 'all', 24 * 60, 1],
  ['it was deleted by itself', 'this', null, undefined],
] as const)('what an old link means is known after %s', async (_, scope, minutes, place) => {
  server.change(second.id, scope, minutes === null ? null : later(second, minutes));
  void allEvents.reload();
  const found = eventById(second.id);
  await pass(5000);
  // `place` is the index among the server's events; undefined stands for a deleted event and
  // passes through `&&`.
  expect((await found)?.id).toEqual(place && inCalendar()[place]?.id);
});

test.each([
  ['renamed', () => ({ title: 'Pilates' })],
  ['moved to the day before', (event: CalendarEvent) => later(event, -24 * 60)],
  ['deleted', () => null],
] as const)('what an old link means is known after it and all that follow were %s', async (_, patchOf) => {
  // A second weekly Yoga, one day after each of the first. When the third event moves from day 15
  // to day 14, this one on day 16 is just as near and has the same title, so neither distance nor
  // title can decide. After the deletion it must not be taken for the lost one.
  server.add({ ...later(first, 24 * 60), title: 'Yoga', recurrence: ['RRULE:FREQ=WEEKLY'] });
  const patch = patchOf(second);
  server.change(second.id, 'following', patch);
  void allEvents.reload();
  const found = eventById(third.id);
  await pass(5000);
  // Where the third should stand now: the same patch applied to it. A null patch leaves its start,
  // but then nothing is expected to be found.
  const { start } = { ...third, ...patchOf(third) };
  expect(await found).toEqual(patch ? inCalendar().find((event) => event.start === start) : undefined);
});

test('a link to a single event that repeats by now leads to its first', async () => {
  const { id } = server.add({ title: 'Lunch', ...later(first, 120) });
  server.change(id, 'this', { recurrence: ['RRULE:FREQ=WEEKLY'] });
  const found = eventById(id);
  await pass(5000);
  // The id that the event had is now that of its row.
  expect(await found).toMatchObject({ title: 'Lunch', recurringEventId: id, start: later(first, 120).start });
});

test('a deletion that never arrived is not called done after all of its row moved to another day', async () => {
  server.isNear = false;
  const removed = deleteEvent(third, 'this').catch(String);
  await pass(1000);
  // The move alone makes the old id vanish, which must not pass for the deletion having worked.
  server.change(second.id, 'all', later(second, 24 * 60));
  server.isNear = true;
  await pass(60_000);
  expect(await removed).toMatch('changed elsewhere');
});

test('a deletion is not called done while its event may stand there with another id, title and time', async () => {
  // Id, title and start all differ now, so `mayBeSame` doesn't recognise it. Only the later
  // `updatedAt` shows that it may still be there, and that is what `isUnclear` goes by.
  server.change(second.id, 'following', { title: 'Pilates', ...later(second, 90) });
  const removed = deleteEvent(third, 'this').catch(String);
  await pass(60_000);
  expect(await removed).toMatch('changed elsewhere');
});

test.each(['this', 'following'] as const)(
  'a deletion (%s) whose answer got lost is done, although another event of that name has changed',
  async (scope) => {
    // It has the same name, stands 15 minutes away and is changed while the deletion is under way,
    // so it looks like what the deleted event might have become.
    const other = server.add({ ...later(second, 15), title: 'Yoga' });
    void allEvents.reload();
    await pass(5000);
    // The server deletes the event, but the caller sees a network failure. Only the first call
    // does this; later ones reach the real method.
    vi.spyOn(server.api, 'deleteEvent').mockImplementationOnce(async (id) => {
      await pass(5000);
      server.change(id, scope, null);
      throw new TypeError('Network request failed');
    });
    const changes = [updateEvent(other, { notes: 'Bring the mat' }, 'this'), deleteEvent(second, scope)];
    await pass(60_000);
    expect(await Promise.all(changes)).toEqual([expect.objectContaining({ id: other.id }), null]);
  },
);

test('after a lost answer, an event that was moved with its row is not taken for one of another', async () => {
  // This row stands where the other is about to be moved, so two events then share title and
  // start, and only one of them may get the notes.
  server.add({ ...later(second, 15), title: 'Yoga', recurrence: ['RRULE:FREQ=WEEKLY'] });
  vi.spyOn(server.api, 'updateEvent').mockImplementationOnce(async (id, patch, scope) => {
    server.change(id, scope ?? 'this', patch);
    throw new TypeError('Network request failed');
  });
  const changes = [
    updateEvent(second, later(second, 15), 'following'),
    updateEvent(second, { notes: 'Bring the mat' }, 'this'),
  ];
  await Promise.all([...changes, pass(60_000)]);
  const atOnce = inCalendar().filter(({ start }) => start === later(second, 15).start);
  expect(atOnce.map(({ notes }) => notes)).toEqual([null, 'Bring the mat']);
});
