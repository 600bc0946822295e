/*
 * Runs place reminders, leave nudges and the address cache against a phone whose position,
 * calendar, notices and clock the tests set. Most tests save prefs or reminders, change the phone
 * or the time, and run a check or a planning again. They then look at the banner, the planned
 * notices, the addresses asked for or the raw stored texts. State in the modules outlives a test,
 * so `beforeEach` empties most of it.
 */
import '#/state/testing/mock-phone';
import { beforeEach, expect, test, vi } from 'vitest';
import { texts, wrongClock } from '#/state/testing/phone';
import { checkPlaceReminders, dismissPlaceBanner, placeBannerShown } from './check-reminders';
import { findAddress } from './find-address';
import { planNudges } from './leave-nudges';
import { savePrefs } from './place-prefs';
import {
  addReminder,
  getPlaces,
  loadPlaces,
  removeReminder,
  reopenReminder,
  resetPlaces,
} from './places-store';
import { phone } from './testing/walking-phone';

// One module replaces all four, so a single `phone` object steers what the app is told and records
// what it plans and asks.
vi.mock('#/platform/location', () => import('./testing/walking-phone'));
vi.mock('#/platform/calendar', () => import('./testing/walking-phone'));
vi.mock('#/platform/notifications', () => import('./testing/walking-phone'));
vi.mock('#/platform/notify-access', () => import('./testing/walking-phone'));

const HOUR = 3_600_000;
const OFFICE = { lat: 52.56, lng: 13.4 };
/**
 * Hours count from zero: after `setTime(16)` the clock says `16 * HOUR`, which is what `doneAt` is
 * compared with.
 */
const setTime = (hours: number) => {
  wrongClock.by = hours * HOUR;
};

const event = (title: string, hours: number, location: string | null) => ({
  id: title,
  calendarId: '',
  title,
  start: new Date(hours * HOUR),
  end: new Date((hours + 1) * HOUR),
  allDay: false,
  location,
});

/**
 * Takes the phone's position at the moment of the call, so a reminder is always written where the
 * phone stands.
 */
const reminder = (text: string) => ({
  text,
  placeName: 'the market',
  ...phone.here,
  radiusM: 100,
  repeat: false,
});

const titles = () => [...phone.planned.values()].map(({ title }) => title);

// The reset itself writes empty values to storage, so the texts are cleared after it. `phone.here`
// and `phone.access` aren't set back here; a test that changes them has to do so.
beforeEach(async () => {
  await resetPlaces();
  texts.clear();
  phone.planned.clear();
  phone.asked.length = 0;
  phone.found = Promise.resolve();
  phone.addresses.set('Office', OFFICE);
  // One address has spaces around it, one event has none, and one address is unknown to the phone.
  // Only Lunch can lead to a nudge.
  phone.events = [event('Lunch', 13, ' Office '), event('Call', 12, null), event('Trip', 14, 'Atlantis')];
  setTime(10);
});

test('each reminder counts once its own text was shown', async () => {
  await addReminder(reminder('Milk'));
  await addReminder(reminder('Bread'));
  await addReminder(reminder('Tea'));
  await checkPlaceReminders();
  expect(getPlaces().banner).toBeNull();
  await savePrefs({ placeReminders: true });
  // Six hours after they were written they show, although the phone hasn't left the market.
  setTime(16);
  await checkPlaceReminders();
  expect(getPlaces().banner).toMatchObject({ title: 'You are near the market', body: 'Milk (+2 more)' });
  await placeBannerShown(getPlaces().banner!.id);
  // The app is left and opened again meanwhile.
  await checkPlaceReminders();
  expect(getPlaces().banner?.body).toBe('Milk (+2 more)');
  // Bread is deleted while it waits behind Milk, so dismissing Milk must lead straight to Tea.
  await removeReminder(getPlaces().reminders[1]!.id);
  dismissPlaceBanner();
  expect(getPlaces().banner?.body).toBe('Tea');
  // Tea has no `doneAt` although its banner is up, because `placeBannerShown` wasn't called for
  // it.
  expect(getPlaces().reminders.map(({ doneAt }) => doneAt)).toEqual([16 * HOUR, null]);
  dismissPlaceBanner();
  expect(getPlaces().banner).toBeNull();
});

test('one that was written or reopened at its place waits for the next visit', async () => {
  // 0.001 degrees of latitude is about 111 m, just outside the radius of 100 m. Such a small step
  // must not count as having left.
  const [market, near] = [phone.here, { ...phone.here, lat: phone.here.lat + 0.001 }];
  const shownAt = async (place: typeof market) => {
    phone.here = place;
    await checkPlaceReminders();
    return getPlaces().banner?.body ?? null;
  };
  await savePrefs({ placeReminders: true });
  await addReminder(reminder('Milk'));
  // Phones err by some metres.
  expect([await shownAt(market), await shownAt(near), await shownAt(market)]).toEqual([null, null, null]);
  expect([await shownAt(OFFICE), await shownAt(market)]).toEqual([null, 'Milk']);
  const { id } = getPlaces().banner!;
  await placeBannerShown(id);
  dismissPlaceBanner();
  // Reopening sets `waitsSince` to now, so it stays quiet here just like a new one.
  await reopenReminder(id);
  expect(await shownAt(market)).toBeNull();
  setTime(16);
  // Also brings the phone back to the market, where the later tests expect it.
  expect(await shownAt(market)).toBe('Milk');
});

test('what was kept is there after a restart, also when something is added at once', async () => {
  await addReminder(reminder('Milk'));
  const kept = [...texts];
  await resetPlaces();
  // The reset has emptied memory and storage. Putting the texts back leaves the state of an app
  // that has just started and read nothing yet.
  for (const [key, text] of kept) texts.set(key, text);
  await Promise.all([addReminder(reminder('Bread')), loadPlaces()]);
  expect(getPlaces().reminders.map(({ text }) => text)).toEqual(['Milk', 'Bread']);
});

test('what another tab has added or deleted meanwhile stays so', async () => {
  const stored = 'morvane.places.reminders.v1';
  for (const text of ['Milk', 'Bread']) await addReminder(reminder(text));
  const [milk, bread] = JSON.parse(texts.get(stored)!);
  // Written past the store, as another tab would: Milk is gone and Tea is new. If the removal
  // worked from memory, Milk would come back and Tea would be lost.
  texts.set(stored, JSON.stringify([bread, { ...milk, id: 'pr_tea', text: 'Tea' }]));
  await removeReminder(bread.id);
  expect(JSON.parse(texts.get(stored)!)).toMatchObject([{ text: 'Tea' }]);
});

test('it is said once when to leave for an event with an address', async () => {
  await savePrefs({ leaveNudges: true });
  expect(await planNudges()).toBe(1);
  const [planned] = phone.planned.values();
  expect(planned).toMatchObject({ title: 'Time to leave for Lunch', data: { kind: 'morvane-leave-nudge' } });
  expect(planned!.at).toBeLessThan(13 * HOUR);
  // Lunch comes before Trip because events are sorted by their start, and its address is trimmed.
  // Call has no address, so nothing is asked for it.
  expect(phone.asked).toEqual(['Office', 'Atlantis']);

  // It has rung; the phone is opened at the same place.
  setTime(12.9);
  phone.planned.clear();
  expect(await planNudges()).toBe(0);
  // Still two: the place of Office and the fact that Atlantis wasn't found both come from the
  // cache.
  expect(phone.asked).toHaveLength(2);

  // Six minutes before the start there is too little time left for the way, so the late wording is
  // used.
  phone.events = [event('Late already', 13, 'Office')];
  expect(await planNudges()).toBe(1);
  expect(titles()).toEqual(['Time to go: Late already']);
});

test('a phone that doesn’t find itself keeps what was planned, and one that may not look doesn’t', async () => {
  await savePrefs({ leaveNudges: true });
  await planNudges();
  // Without a position the planning stops before it cancels anything, so the count stays at 1.
  // Without access it cancels all.
  phone.found = Promise.reject(new Error('no fix'));
  expect(await planNudges()).toBe(1);
  phone.access = 'denied';
  expect(await planNudges()).toBe(0);
  phone.access = 'granted';
  expect(titles()).toEqual([]);
});

test.each([
  ['turned off', () => savePrefs({ leaveNudges: false })],
  ['signed out', resetPlaces],
])('whoever has %s while it is planned hears nothing', async (_, end) => {
  await savePrefs({ leaveNudges: true });
  let find = (_: unknown) => {};
  phone.found = new Promise((resolve) => (find = resolve));
  const planning = planNudges();
  // Lets the planning get past its own loading, so that the end comes while it waits for the
  // position.
  await loadPlaces();
  const ended = end();
  find(null);
  await Promise.all([planning, ended]);
  expect(titles()).toEqual([]);
  // The list of nudges already told is stored too, and must not name the event either.
  expect(JSON.stringify([...texts])).not.toContain('Lunch');
});

test('an address is looked up again only if nobody could say', async () => {
  for (const address of ['Office', 'Office', 'Atlantis', 'Atlantis', 'unreachable', 'unreachable']) {
    await findAddress(address);
  }
  // `null` is an answer and is kept, so Atlantis is asked for once. A failed lookup isn't kept and
  // is tried again.
  expect(phone.asked).toEqual(['Office', 'Atlantis', 'unreachable', 'unreachable']);
  // Office and Atlantis are known already. Street 198 finds 200 entries, which is still allowed,
  // and makes 201. Street 199 finds 201 and drops the oldest, Office, so only that one is asked
  // for again.
  for (let number = 0; number < 200; number++) await findAddress(`Street ${number}`);
  phone.asked.length = 0;
  await findAddress('Atlantis');
  await findAddress('Office');
  expect(phone.asked).toEqual(['Office']);
});
