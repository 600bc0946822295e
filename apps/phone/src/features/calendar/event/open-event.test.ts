/*
 * Follows an event's form through opening, saving, refusal and reopening, with the server's calls
 * replaced by spies. A save returns before its request is settled, so tests advance the network's
 * clock before they look at the outcome. Refused changes are then found among those given back,
 * and reopening one shows which target and text the user would meet. Events, forms and account are
 * shared state, which is why all of it is reset before each test.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { addDays, dayKey } from '@ruvo/client/time/days';
import { type CalendarEvent, DEFAULT_CALENDAR_SETTINGS } from '@ruvo/protocol/time/calendar';
import { beforeEach, expect, test, vi } from 'vitest';
import { getCalendar } from '#/features/calendar/calendar-state';
import { moveEvent } from '#/features/calendar/move-event';
import { draftEvent } from '#/features/time/drafts';
import { events } from '#/features/time/events';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { givenBackChanges } from '#/state/records/kept-changes';
import { writeAt, writtenAt } from '#/state/records/useWritten';
import { clearTrustData } from '#/state/storage/trust-stores';
import { liveOn } from '#/state/testing/phone';
import { saveForm } from './event-actions';
import { draftOf } from './event-draft';
import { closeEvent, FORMS, getOpenEvent, openEvent, reopen, reopenForm, resetOpenEvent } from './open-event';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));
vi.mock('#/design/overlays/dialog', () => ({ confirm: vi.fn() }));
vi.mock('#/design/text/announce', () => ({ announce: vi.fn() }));
vi.mock('#/design/motion/useEachSecond', () => ({ useEachSecond: vi.fn() }));

const { time } = ostrel;
const network = new UnluckyNetwork(1, false, () => new Response());
/**
 * A 404 here means that the event is gone, a 409 that the server turned the change down.
 */
const refusal = (status: number) => new OstrelApiError(status, 'refused', 'The server says no.');
/**
 * Answers the question about scope without a dialog.
 */
const ask = async () => 'this' as const;
const known = { calendars: [], settings: DEFAULT_CALENDAR_SETTINGS };
/**
 * An hour and a half, which is the durMin of 90 expected below.
 */
const times = { start: '2030-01-01T19:00:00.000Z', end: '2030-01-01T20:30:00.000Z' };
const choir: CalendarEvent = {
  ...draftEvent(known, { title: 'Choir', ...times }),
  id: 'choir',
  syncState: 'synced',
};
/**
 * The form as first filled. Tests spread their edits over it, so whatever they don't name counts
 * as untouched.
 */
const form = draftOf({ kind: 'event', event: choir }, []);
/**
 * What is typed about an existing event is kept under this prefix and the event's id.
 */
const KEY = `${FORMS}choir`;

// The event is made known only after the reset, which would otherwise wipe it, and under the
// account that has just begun.
beforeEach(async () => {
  vi.restoreAllMocks();
  liveOn(network);
  endAccount();
  events.reset();
  resetOpenEvent();
  void clearTrustData();
  beginAccount();
  events.hear(choir);
  // By default the server lists no events, so a test that needs one found there has to say so.
  vi.spyOn(time, 'events').mockResolvedValue({ events: [] });
  await network.clock.advance(1000);
});

/**
 * Opens the first change that was given back, if there is one, and returns what the user would
 * see. With none, the target stays null.
 */
async function reopenRefused() {
  const [refused] = givenBackChanges();
  if (refused) await reopen(refused);
  await network.clock.advance(1000);
  const { target, key } = getOpenEvent();
  return { target, form: writtenAt(key) };
}

test('what was written about an event that is gone makes a new one like it', async () => {
  vi.spyOn(time, 'updateEvent').mockRejectedValue(refusal(404));
  // The lookup fails as well as the update, so there is no event left to attach the text to.
  vi.spyOn(time, 'event').mockRejectedValue(refusal(404));
  openEvent({ kind: 'event', event: choir });
  await saveForm({ ...form, notes: 'Bring the scores' }, ask);
  await network.clock.advance(1000);
  // Not only the notes but also the title, start and length are carried over from the lost event.
  expect(await reopenRefused()).toMatchObject({
    target: { kind: 'new' },
    form: { title: 'Choir', start: Date.parse(choir.start), durMin: 90, notes: 'Bring the scores' },
  });
});

test('what was written about one of a row that was split elsewhere opens the event in its place', async () => {
  const one = { ...choir, id: 'choir~1', recurringEventId: 'choir', originalStart: choir.start };
  // Stands at the same original start but belongs to another series, as happens when a row is
  // split. That shared start is what ties it to the lost one.
  const rest = { ...one, id: 'rest~1', recurringEventId: 'rest', updatedAt: choir.end };
  events.hear(one);
  vi.spyOn(time, 'updateEvent').mockRejectedValue(refusal(404));
  vi.spyOn(time, 'event').mockRejectedValue(refusal(404));
  vi.spyOn(time, 'events').mockResolvedValue({ events: [rest] });
  openEvent({ kind: 'event', event: one });
  // One of a row is filled in as "custom". Left at the "none" of the single event, the repetition
  // would count as edited and be sent along.
  await saveForm({ ...form, id: one.id, repeat: 'custom', notes: 'Bring the scores' }, ask);
  await network.clock.advance(1000);
  expect(await reopenRefused()).toMatchObject({
    target: { kind: 'event', event: { id: 'rest~1' } },
    form: { id: 'rest~1', notes: 'Bring the scores' },
  });
});

test('of an event that was made weekly elsewhere while it was open, only what is chosen is changed', async () => {
  const one = { ...choir, id: 'choir~1', recurringEventId: 'choir', originalStart: choir.start };
  openEvent({ kind: 'event', event: choir });
  // The opened target is still the single event, though by now only one of a row is known in its
  // place.
  events.hearGone(choir.id);
  events.hear(one);
  vi.spyOn(time, 'event').mockResolvedValue(one);
  const update = vi.spyOn(time, 'updateEvent').mockResolvedValue(one);
  // A spy of its own, since the test has to see that the question was asked at all.
  const ask = vi.fn(async () => 'following' as const);
  await saveForm({ ...form, id: one.id, repeat: 'custom', notes: 'Bring the scores' }, ask);
  await network.clock.advance(1000);
  expect(ask).toHaveBeenCalledWith('edit');
  // The patch holds the notes alone: neither the repetition nor the times are sent, because nobody
  // chose them here.
  expect(update).toHaveBeenCalledWith(one.id, { notes: 'Bring the scores' }, 'following');
});

test('a change that had arrived is not called unsaved', async () => {
  vi.spyOn(time, 'updateEvent').mockRejectedValue(refusal(409));
  // The server refuses the update, yet its copy already has the very notes that were written, so
  // there is nothing left to give back.
  vi.spyOn(time, 'event').mockResolvedValue({ ...choir, notes: 'Bring the scores' });
  openEvent({ kind: 'event', event: choir });
  await saveForm({ ...form, notes: 'Bring the scores' }, ask);
  await network.clock.advance(1000);
  expect(await reopenRefused()).toMatchObject({ target: null });
  expect(givenBackChanges()).toEqual([]);
});

test('the form that was open when the app ended opens again, once its event is known', async () => {
  // As after a restart: the events are forgotten, and only the typed text is left under its key.
  events.reset();
  writeAt(KEY, { ...form, title: 'Choir and orchestra' }, form);
  // A lost connection says nothing about whether the event exists, so no form opens yet and the
  // text must be kept for the next attempt.
  const event = vi.spyOn(time, 'event').mockRejectedValue(new TypeError('Network request failed'));
  await reopenForm([KEY]);
  expect(getOpenEvent().target).toBeNull();
  event.mockResolvedValue(choir);
  await reopenForm([KEY]);
  expect(getOpenEvent()).toMatchObject({ target: { event: { id: 'choir' } }, isEditing: true });
  expect(writtenAt(KEY)).toMatchObject({ title: 'Choir and orchestra' });
  // Closing the form is what finally drops the text.
  closeEvent();
  expect(writtenAt(KEY)).toBeUndefined();
});

test('what another tab is writing stays there, whoever looks at the same event or begins a new one', () => {
  // This hides the outer time with its server calls; here it is the target of a new event.
  const time = { kind: 'new', start: form.start, end: form.start + 1 } as const;
  const targets = [{ kind: 'event', event: choir } as const, time];
  for (const target of targets) {
    openEvent(target);
    const { key } = getOpenEvent();
    // Puts text under the first tab's key, as if it had been typed there.
    writeAt(key, { ...form, notes: 'Bring the scores' }, form);
    // The other tab has a form of its own.
    resetOpenEvent();
    openEvent(target);
    // The same target opened anew gets a key of its own, so the other tab's text doesn't show up.
    expect(writtenAt(getOpenEvent().key)).toBeUndefined();
    closeEvent();
    // Closing the second form clears only its own key.
    expect(writtenAt(key)).toMatchObject({ notes: 'Bring the scores' });
  }
});

test('no form opens for a move that was refused, also after one that was not', async () => {
  // The first move goes through and the second is refused, to show that the success before it
  // makes no difference.
  vi.spyOn(time, 'updateEvent').mockResolvedValueOnce(choir).mockRejectedValue(refusal(409));
  const moves = [1, 2].map((hours) => {
    // Both start from the original time, so 19:00 becomes 20:00 and then 21:00.
    const [start, end] = [choir.start, choir.end].map((at) => Date.parse(at) + hours * 3_600_000);
    return moveEvent(choir, { start: start ?? 0, end: end ?? 0 }, ask);
  });
  // The clock runs while the moves are awaited, since they may be waiting for it themselves.
  await Promise.all([...moves, network.clock.advance(1000)]);
  expect(givenBackChanges()).toEqual([]);
});

test('the calendar turns to an event that is moved, and not to one that gets another name', async () => {
  vi.spyOn(time, 'updateEvent').mockResolvedValue(choir);
  const save = (change: Partial<typeof form>) => {
    openEvent({ kind: 'event', event: choir });
    return saveForm({ ...form, ...change }, ask);
  };
  await save({ title: 'Orchestra' });
  // A patch with only a title has no start and no calendar, so saveForm leaves the calendar where
  // it was.
  expect(getCalendar()).toMatchObject({ anchor: null, sought: null });
  const start = addDays(form.start, 3);
  await save({ start });
  // Three days on, the patch does have a start: the calendar is anchored to the new day and seeks
  // the new time.
  expect(getCalendar()).toMatchObject({ anchor: dayKey(start), sought: { time: start } });
});
