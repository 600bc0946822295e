// The calendar, the todos and the automations as the app's own client finds them.

import type { OstrelClient } from '@ruvo/client/ostrel-client';
import { addDays, atMinutes } from '@ruvo/client/time/days';
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { type Control, controlOf } from '../control-client';
import { SEEDED } from '../seed';
import { startLocalService } from '../start';
import { signingPhone } from '../testing/signing-phone';
import { readLine } from './quick-parse';
import { timesOf } from './repeats';

// Clocks go forward on 31 March 2030.
process.env.TZ = 'Europe/Berlin';

/**
 * One service serves all tests here; the client is a new one for each.
 */
let service: Awaited<ReturnType<typeof startLocalService>>;
let control: Control;
let client: OstrelClient;

beforeAll(async () => {
  // With port 0 the system picks a free one, so the address has to come from the service.
  service = await startLocalService({ port: 0, quiet: true });
  control = controlOf(service.url);
});
afterAll(() => service.close());
beforeEach(async () => {
  // The reset comes before the login, so that the client belongs to the freshly seeded account.
  await control.reset();
  ({ client } = await signingPhone(service.url, (phone) => phone.login(SEEDED.email, SEEDED.password)));
});

const at = (text: string) => new Date(text).getTime();
/**
 * Swedish writes dates as "2030-03-29 09:00:00"; the first 16 characters leave out the seconds.
 */
const day = (time: number) => new Date(time).toLocaleString('sv').slice(0, 16);

// 29 March 2030 is a Friday, two days before the clocks change: 09:00 must stay 09:00, though one
// of the days between has 23 hours. In the row with BYMONTHDAY=-1, the start itself doesn't match
// and so is not in the list.
it.each([
  ['FREQ=DAILY;INTERVAL=2;COUNT=3', ['2030-03-29 09:00', '2030-03-31 09:00', '2030-04-02 09:00']],
  ['FREQ=WEEKLY;BYDAY=MO,FR;COUNT=3', ['2030-03-29 09:00', '2030-04-01 09:00', '2030-04-05 09:00']],
  ['FREQ=MONTHLY;BYDAY=-1FR;COUNT=2', ['2030-03-29 09:00', '2030-04-26 09:00']],
  ['FREQ=MONTHLY;BYMONTHDAY=-1;UNTIL=20300501', ['2030-03-31 09:00', '2030-04-30 09:00']],
  ['FREQ=YEARLY;COUNT=2', ['2030-03-29 09:00', '2031-03-29 09:00']],
])('%s', (rule, times) =>
  expect(timesOf([`RRULE:${rule}`], at('2030-03-29T09:00'), at('2031-12-31T00:00')).map(day)).toEqual(times),
);

it.each([
  ['lunch with Ana tomorrow at one', 'lunch with Ana', '2030-03-30 13:00'],
  ['Dentist on Monday at 9:15 for 45 minutes', 'Dentist', '2030-04-01 09:15'],
  ['call Mo at 4 pm', 'call Mo', '2030-03-29 16:00'],
  ['Dinner with Sam Sat 7pm', 'Dinner with Sam', '2030-03-30 19:00'],
  ['buy milk tomorrow', 'buy milk', undefined],
])('reads "%s"', (text, title, start) => {
  const { todo, event } = readLine(text, at('2030-03-29T08:00'));
  expect([(todo ?? event)?.title, event?.start && day(at(event.start))]).toEqual([title, start]);
});

it('changes one of a row, those that follow, and takes it back', async () => {
  const { time } = client;
  // Ten in the morning, tomorrow.
  const first = atMinutes(addDays(Date.now(), 1), 600);
  // Holds five daily runs: the sixth would begin just at `to`, which is no longer part of the
  // range.
  const range = { from: new Date(first).toISOString(), to: new Date(addDays(first, 5)).toISOString() };
  // Leaves out the seeded events, of which some fall into the same days.
  const titles = async () =>
    (await time.events(range)).events
      .filter(({ title }) => /^(?:Run|Swim|Ride)/.test(title))
      .map(({ title }) => title);
  await time.createEvent({
    title: 'Run',
    start: range.from,
    durationMin: 30,
    recurrence: ['RRULE:FREQ=DAILY'],
  });
  const runs = (await time.events(range)).events.filter(({ title }) => title === 'Run');
  const [, second, third, fourth] = runs.map(({ id }) => id) as [string, string, string, string];
  await time.updateEvent(second, { title: 'Swim' });
  // Changes the third and all after it, but not the second, which was changed by itself.
  await time.updateEvent(third, { title: 'Ride' }, 'following');
  expect(await titles()).toEqual(['Run', 'Swim', 'Ride', 'Ride', 'Ride']);
  // The row was cut at the third, so the old id of the fourth finds nothing, though a "Ride"
  // stands in its place.
  await expect(time.event(fourth)).rejects.toMatchObject({ status: 404 });

  // The latest change comes first, so this takes back "Ride" and leaves "Swim".
  const [change] = await time.changes('events');
  await time.undo(change?.id ?? '');
  expect(await titles()).toEqual(['Run', 'Swim', 'Run', 'Run', 'Run']);
  // After the undo, the old id of the third holds again. Deleting from there on leaves two, and
  // deleting the second leaves one.
  await time.deleteEvent(third, 'following');
  await time.deleteEvent(second);
  expect(await titles()).toEqual(['Run']);
});

it('repeats by the clocks of the zone that an event names', async () => {
  // Eight in the evening on Mondays to Fridays, which is the next morning elsewhere.
  const start = '2035-01-02T07:00:00.000Z';
  // 07:00 UTC on 2 January is 20:00 on Monday the 1st there. So Monday to Friday come out as the
  // 2nd to the 6th; by the clocks of Berlin, Saturday the 6th would be missing.
  const recurrence = ['RRULE:FREQ=WEEKLY;BYDAY=MO,TU,WE,TH,FR'];
  await client.time.createEvent({ title: 'Call home', start, recurrence, tz: 'Pacific/Pago_Pago' });
  const { events } = await client.time.events({ from: start, to: '2035-01-09T00:00:00.000Z' });
  const days = events.flatMap((event) => (event.title === 'Call home' ? event.start.slice(8, 10) : []));
  expect(days).toEqual(['02', '03', '04', '05', '06']);
});

it('refuses to write where it may only read', async () => {
  // The seeded account has this calendar with the access of a reader.
  const event = { title: 'Party', start: new Date().toISOString(), calendarId: 'cal_holidays' };
  await expect(client.time.createEvent(event)).rejects.toMatchObject({ code: 'needs_access' });
});

it('plans a day around what is in it, and finds time with others', async () => {
  // Nothing but the stand-up is planned for so far ahead.
  const monday = atMinutes(addDays(Date.now(), 15 - new Date().getDay()), 0);
  const from = new Date(monday).toISOString();
  const slots = await client.time.findTime({
    durationMin: 60,
    from,
    to: new Date(addDays(monday, 1)).toISOString(),
  });
  // An hour from 9:00, 9:15 or 9:30 would run into the stand-up, which lasts from 9:30 to 9:45.
  // The others follow end to end.
  expect(slots.map(({ start }) => day(at(start)).slice(11))).toEqual(['09:45', '10:45', '11:45']);
  const { blocks } = await client.time.planDay(day(monday).slice(0, 10));
  expect(blocks[0]).toMatchObject({ title: 'Answer the landlord' });
  expect(new Set(blocks.map(({ start }) => start)).size).toBe(blocks.length);
});

// A run that waits for an answer isn't counted yet. One that failed is counted, and leaves the
// automation active.
it.each([
  ['Ask me first', { status: 'needs_input' }, { runCount: 0 }],
  ['Try the failing run', { status: 'failed', error: expect.any(String) }, { runCount: 1, state: 'active' }],
])('a run that is told to "%s" stands as its chat does', async (prompt, run, automation) => {
  // Sped up so that the run gets there before waitFor gives up, by default after a second.
  await control.speed(50);
  const trigger = { type: 'every', minutes: 1 } as const;
  const { id, nextRunAt } = await client.time.createAutomation({
    name: 'Tidy',
    kind: 'agent',
    trigger,
    action: { prompt },
  });
  // The first time of an interval that begins now must be skipped: the next is a minute off, less
  // some seconds for the calls.
  expect(Date.parse(nextRunAt ?? '') - Date.now()).toBeGreaterThan(50_000);
  await client.time.runAutomation(id);
  await vi.waitFor(async () => expect(await client.time.automationRuns(id)).toMatchObject([run]));
  expect(await client.time.automation(id)).toMatchObject(automation);
});

it('ends with its next run an automation that has run more often than it now may', async () => {
  await control.speed(50);
  // An hour apart, so that no run by the timer adds to the count.
  const trigger = { type: 'every', minutes: 60 } as const;
  const { id } = await client.time.createAutomation({
    name: 'Tea',
    kind: 'reminder',
    trigger,
    action: { text: 'Tea!' },
  });
  // Waits until the run has been counted, so that the next one doesn't begin in the middle of it.
  const run = async (runCount: number, state: string) => {
    await client.time.runAutomation(id);
    await vi.waitFor(async () => expect(await client.time.automation(id)).toMatchObject({ runCount, state }));
  };
  await run(1, 'active');
  await run(2, 'active');
  // Two runs are already more than one. The automation still runs once more, and only then is
  // done.
  await client.time.updateAutomation(id, { maxRuns: 1 });
  await run(3, 'done');
});

it('runs an automation, and one that is stopped stays so', async () => {
  await control.speed(50);
  const [news] = await client.time.automations();
  const { id } = news ?? { id: '' };
  expect(news).toMatchObject({ triggerText: 'Weekdays at 8 am', lastStatus: null });
  await client.time.runAutomation(id);
  await vi.waitFor(async () =>
    expect(await client.time.automationRuns(id)).toMatchObject([
      { status: 'ok', sessionId: expect.any(String) },
    ]),
  );
  expect(await client.time.automation(id)).toMatchObject({ lastStatus: 'ok', runCount: 1 });

  // Back to normal speed, so that the run is still going when it is cancelled.
  await control.speed(1);
  await client.time.runAutomation(id);
  // The latest run comes first, so one is enough to find the run just started.
  const [run] = await client.time.automationRuns(id, 1);
  expect(await client.time.cancelAutomationRun(id, run?.id ?? '')).toMatchObject({ status: 'cancelled' });
});
