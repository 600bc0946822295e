/*
 * Checks that triggers survive the way into the schedule form and back. Triggers are opened with
 * `formOf`, the form is changed, and `triggerOf` or `triggerIn` builds the trigger that would be
 * saved. `lackOf` and `goesOn` are tried on the same material, to see when saving is refused and
 * when a finished automation runs again. Most cases share one fixed moment, `NOW`; those that pass
 * through `whenIn` take the real time, because that function reads the clock itself.
 */
import { atMinutes, dayKey, fromDayKey } from '@ruvo/client/time/days';
import type { Automation } from '@ruvo/protocol/time/automations';
import { Trigger } from '@ruvo/protocol/time/triggers';
import { expect, test } from 'vitest';
import { type AutomationTemplate, templateFor, templates } from '#/features/automations/templates';
import { begin, goesOn, lackOf, triggerIn } from './automation-form';
import { formOf, stepInterval, stepTime, triggerOf } from './trigger-form';

// Days and minutes are read in the local zone, so the expected values hold only with the zone
// fixed. It has to be set before `NOW` is worked out below.
process.env.TZ = 'Europe/Berlin';

/**
 * A moment by the local clock: minutes after midnight of a day, so 430 is 07:10.
 */
const at = (day: string, minutes: number) => atMinutes(fromDayKey(day), minutes);
/**
 * 10:07, deliberately off the quarter hour: 607 + 30 = 637 minutes, rounded up to 645, gives the
 * 10:45 of the first row below.
 */
const NOW = at('2026-03-27', 10 * 60 + 7);
const place = { name: 'Home', lat: 52.5, lng: 13.4, radiusM: 80 };
const iso = (time: number) => new Date(time).toISOString();

// Each row is a trigger and the fields that its form must show. 120 minutes become 2 hours, while
// 90 stay minutes because they don't divide by 60. Sunday written as 7 comes out as weekday 0.
// What the form has no fields for must open as "other", so that saving hands back the old trigger.
test.each([
  [null, { mode: 'once', day: '2026-03-27', timeMin: 10 * 60 + 45 }],
  // The clocks go forward in between.
  [
    { type: 'at', at: iso(at('2026-03-30', 430)) },
    { mode: 'once', day: '2026-03-30', timeMin: 430 },
  ],
  [
    { type: 'at', at: iso(at('2026-03-01', 430)) },
    { mode: 'once', day: '2026-03-01', timeMin: 430 },
  ],
  [
    { type: 'every', minutes: 120 },
    { mode: 'every', everyN: 2, everyUnit: 'hour' },
  ],
  [
    { type: 'every', minutes: 90 },
    { mode: 'every', everyN: 90, everyUnit: 'min' },
  ],
  [
    { type: 'cron', cron: ' 0 8 * * * ' },
    { mode: 'daily', timeMin: 480 },
  ],
  [
    { type: 'cron', cron: '30 8 * * 1-5' },
    { mode: 'weekdays', timeMin: 510 },
  ],
  [
    { type: 'cron', cron: '15 7 * * 7' },
    { mode: 'weekly', weekday: 0, timeMin: 435 },
  ],
  [{ type: 'cron', cron: '0 8 * * 1,3' }, { mode: 'other' }],
  [{ type: 'cron', cron: '0 10 1 * *' }, { mode: 'other' }],
  [
    { type: 'location', place, on: 'leave' },
    { mode: 'location', place, on: 'leave' },
  ],
  [
    { type: 'web_change', url: 'https://shop.test/lamp', priceBelow: 89.5, everyMin: 15 },
    { mode: 'price', page: 'https://shop.test/lamp', price: '89.5' },
  ],
  [{ type: 'web_change', url: 'https://shop.test/lamp', priceBelow: 0, everyMin: 15 }, { mode: 'other' }],
  [{ type: 'web_change', url: 'https://shop.test/lamp', everyMin: 15 }, { mode: 'other' }],
  [{ type: 'webhook' }, { mode: 'other' }],
] as [Trigger | null, object][])('%j opens as %j', (trigger, form) => {
  // Compares just the fields named in the row; the rest are defaults.
  expect(formOf(trigger, NOW)).toMatchObject(form);
});

// 1430 + 30 = 1460 minutes, rounded up to 1470, which is 30 minutes into the next day.
test('late in the evening, a new one is for tomorrow', () => {
  expect(formOf(null, at('2026-03-27', 1430))).toMatchObject({ day: '2026-03-28', timeMin: 30 });
});

// The `id` makes `begin` take the first one for a saved automation, whose past time is accepted
// until its schedule is edited. The second has none and counts as new: its trigger lies a minute
// back, so it is refused at `now` but accepted two minutes earlier.
test('nothing new is saved for a moment that has gone by; what has run can have another name', () => {
  const now = Date.now();
  const over = { name: 'Call', trigger: { type: 'at', at: iso(now - 60_000) }, action: { prompt: 'Call' } };
  const saved = begin({ id: 'call', ...over } as Automation, now);
  expect(lackOf(saved, { name: 'Call Ana' }, now)).toBeNull();
  expect(lackOf(saved, { when: { ...saved.form.when, timeMin: 0 } }, now)).toMatch('still to come');
  const begun = begin(over as AutomationTemplate['draft'], now);
  expect([now, now - 120_000].map((time) => lackOf(begun, {}, time) === null)).toEqual([false, true]);
});

/**
 * Still ahead by one minute.
 */
const once: Trigger = { type: 'at', at: iso(NOW + 60_000) };
const daily: Trigger = { type: 'cron', cron: '0 8 * * *' };
const when = formOf(daily, NOW);

// `hasPassed` counts the very moment as gone, so a time equal to `NOW` doesn't go on. For a single
// run the time alone decides, and its used-up `maxRuns` of 1 doesn't matter; for a repeated one
// `runCount` must be below `maxRuns`.
test.each([
  ['at another time', { trigger: once, maxRuns: 1 }, { when }, true],
  ['of which only the name is new', { trigger: once }, { name: 'Call Ana' }, false],
  ['whose time has passed', { trigger: { ...once, at: iso(NOW) } }, { maxRuns: 2 }, false],
  ['with more runs', { trigger: daily, maxRuns: 2 }, { maxRuns: 2 }, true],
  ['that has had all its runs', { trigger: daily, maxRuns: 1 }, { when }, false],
  ['that is paused', { trigger: daily, state: 'paused' }, { when }, false],
])('a finished one %s: does it go on?', (_, saved, edits, expected) => {
  // The row is spread last, so it can replace the state and the limit given here.
  const finished = { state: 'done', maxRuns: null, runCount: 1, ...saved } as Automation;
  expect(goesOn(finished, edits, NOW)).toBe(expected);
});

// 1439 is 23:59: the day moves to today while the time stays.
test('a single run that was begun on an earlier day is for today', () => {
  const begun = begin(null, Date.now());
  const when = { ...begun.form.when, day: '2020-01-01', timeMin: 1439 };
  expect(triggerIn(begun, { when })).toMatchObject({ at: iso(at(dayKey(Date.now()), 1439)) });
});

// Within the same type, `startAt` and `activeHours` are carried over. With another type just the
// zone is, and 9:00 is the form's default time. A location without a place gives null.
test('what the form can’t show stays when the schedule is edited', () => {
  const activeHours = { start: '08:00', end: '20:00' };
  const every: Trigger = { type: 'every', minutes: 60, startAt: iso(NOW), activeHours, tz: 'Asia/Tokyo' };
  const form = formOf(every, NOW);
  expect(triggerOf({ ...form, everyN: 2 }, every)).toEqual({ ...every, minutes: 120 });
  expect(triggerOf({ ...form, mode: 'weekly', weekday: 5 }, every)).toEqual({
    type: 'cron',
    cron: '0 9 * * 5',
    tz: 'Asia/Tokyo',
  });
  expect(triggerOf({ ...form, mode: 'location' }, every)).toBeNull();
});

// 870 minutes are 14:30 in Berlin. The form shows that local time, so the zone of a single run
// must not be carried over: 14:30 in Tokyo would be another moment.
test('a single run that was set in another time zone is repeated at the time that it shows here', () => {
  const single: Trigger = { type: 'at', at: iso(at('2026-03-27', 870)), tz: 'Asia/Tokyo' };
  const daily = triggerOf({ ...formOf(single, NOW), mode: 'daily' }, single);
  expect(daily).toEqual({ type: 'cron', cron: '30 14 * * *', tz: 'Europe/Berlin' });
});

// The template's example page opens as an empty field, so nothing can be built until a page is
// typed. `everyMin` comes from the template, as the form has no field for it.
test('a price is watched on the page that somebody names', () => {
  const template = templateFor('price_drop')?.draft.trigger as Trigger;
  const form = formOf(template, NOW);
  expect(triggerOf(form, template)).toBeNull();
  const named = triggerOf({ ...form, page: ' shop.test/lamp?id=1', price: '89,50' }, template);
  expect(named).toEqual({ ...template, url: 'https://shop.test/lamp?id=1', priceBelow: 89.5 });
  for (const page of ['lamp', 'ftp://shop.test', 'a lamp at shop.test']) {
    expect(triggerOf({ ...form, page }, template)).toBeNull();
  }
});

// The price template is left out because it gives null without a page. A single run loses its
// seconds in the form, so only its type is compared.
test('the service takes every template and every schedule', () => {
  for (const { key, draft } of templates()) {
    if (key === 'price_drop') continue;
    const form = formOf(draft.trigger as Trigger, Date.now());
    const trigger = triggerOf(form, draft.trigger as Trigger);
    expect(Trigger.parse(trigger)).toMatchObject({ type: draft.trigger.type });
    if (form.mode !== 'once') expect(trigger).toEqual(draft.trigger);
  }
});

// 1435 + 15 wraps round to 10. Minutes go in fives and stop at 59, so 90 + 5 is cut to 59; hours
// don't fall below 1.
test('steps stay within what a schedule can be', () => {
  const form = formOf(null, NOW);
  expect(stepTime({ ...form, timeMin: 1435 }, 1)).toEqual({ timeMin: 10 });
  expect(stepInterval({ ...form, everyUnit: 'min', everyN: 90 }, 1)).toEqual({ everyN: 59 });
  expect(stepInterval({ ...form, everyUnit: 'min', everyN: 1 }, 1)).toEqual({ everyN: 6 });
  expect(stepInterval({ ...form, everyUnit: 'hour', everyN: 1 }, -1)).toEqual({ everyN: 1 });
});
