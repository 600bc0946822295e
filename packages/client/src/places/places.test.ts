/*
 * Checks how stored settings and reminders are read, when a place reminds, when to leave, and how
 * overlapping runs are merged. Places lie due north of one fixed point, so both sides of a radius
 * can be tested in metres. Times are plain numbers handed in, so no test waits for real hours.
 */
import { expect, test } from 'vitest';
import { coalesce } from './coalesce';
import { estimateTravel, planLeaveNudges } from './leave-nudges';
import { dueReminders, markFired, sanitizePrefs, sanitizeReminders } from './place-reminders';

const HOUR = 3_600_000;
const here = { lat: 52.52, lng: 13.4 };
/** Such a place to the north. */
const north = (metres: number) => ({ lat: here.lat + metres / 111_194.93, lng: here.lng });

test('what was stored is read with care', () => {
  expect([90, -5, 12.6, '7', '', null].map((bufferMin) => sanitizePrefs({ bufferMin }).bufferMin)).toEqual([
    60, 0, 13, 7, 10, 10,
  ]);
  expect(sanitizePrefs({ placeReminders: 'true', leaveNudges: true })).toMatchObject({
    placeReminders: false,
    leaveNudges: true,
  });
  const entry = { id: 'a', text: 'Milk', ...here };
  // Without a radius the entry gets 250, and 10 is raised to the minimum of 50.
  expect(
    sanitizeReminders([entry, { ...entry, radiusM: 10 }, { ...entry, text: 1 }, null, 'x']),
  ).toMatchObject([{ radiusM: 250, placeName: 'this place', doneAt: null }, { radiusM: 50 }]);
});

test('a place reminds once, or again after some hours', () => {
  const once = { id: 'once', text: 'Milk', radiusM: 100, ...north(99) };
  const reminders = sanitizeReminders([
    once,
    { ...once, id: 'often', repeat: true },
    { ...once, id: 'far', ...north(101) },
  ]);
  const due = (list = reminders, accuracy: number | null = 200, now = HOUR) =>
    dueReminders(list, here, accuracy, now).map(({ id }) => id);
  expect(due()).toEqual(['once', 'often']);
  expect(due(reminders, 201)).toEqual([]);
  const fired = markFired(reminders, ['once', 'often'], HOUR);
  // Fired at hour 1, the repeating one has rested 5 hours at hour 6 and exactly the needed 6 at
  // hour 7.
  expect([due(fired, null, 6 * HOUR), due(fired, null, 7 * HOUR)]).toEqual([[], ['often']]);
  expect(dueReminders(reminders, { lat: 0, lng: 0 }, null, HOUR)).toEqual([]);
});

test.each([
  [500, 9, 'walk'],
  [1000, 8, 'drive'],
  [5000, 15, 'drive'],
])('%d metres take %d minutes', (metres, minutes, mode) =>
  expect(estimateTravel(here, north(metres))).toMatchObject({ minutes, mode }),
);

test('it is time to leave, or was', () => {
  const event = (id: string, minutes: number, metres: number) => ({
    id,
    title: id,
    startMs: minutes * 60_000,
    allDay: false,
    coords: north(metres),
  });
  const nudges = planLeaveNudges(
    [
      event('later', 60, 1000),
      event('soon', 10, 1000),
      event('next door', 60, 100),
      event('tomorrow', 1500, 1000),
    ],
    here,
    10,
    0,
  );
  // The trip takes 8 minutes and 10 are to spare: 60 - 18 = 42, while 10 - 18 is past and fires
  // after 5 seconds. 100 m count as 0.135 km, which is too near, and 1500 minutes exceed the 24
  // hours.
  expect(nudges.map(({ key, fireAt, late }) => [key, fireAt, late])).toEqual([
    ['soon@600000', 5000, true],
    ['later@3600000', 42 * 60_000, false],
  ]);
});

test('whoever asks during a run waits for one more', async () => {
  let runs = 0;
  const refresh = coalesce(async () => {
    runs++;
    await Promise.resolve();
  });
  // The first call starts a run; the two that come meanwhile share one later run.
  await Promise.all([refresh(), refresh(), refresh()]);
  expect(runs).toBe(2);
  await refresh();
  expect(runs).toBe(3);
});
