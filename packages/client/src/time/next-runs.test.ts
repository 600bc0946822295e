/*
 * Checks the forecast of run times with tables of cron texts, start times and expected runs. The
 * first table works in the zone the tests run in, the second switches zones to cover clock
 * changes, and the last test covers triggers other than cron. Runs come back as epoch milliseconds
 * and are compared as local text or as minutes from a fixed moment.
 */
import type { Trigger } from '@ruvo/protocol/time/triggers';
import { afterEach, expect, test } from 'vitest';
import { nextCronRuns, nextTriggerRuns } from './next-runs';

/**
 * Text without an offset is read as local time, text ending in Z as UTC.
 */
const at = (text: string) => new Date(text).getTime();
/**
 * Swedish form is "2030-03-05 09:00:00", of which the cut leaves "03-05T09:00": the year doesn't
 * show.
 */
const shown = (times: number[]) =>
  times.map((time) => new Date(time).toLocaleString('sv').slice(5, 16).replace(' ', 'T'));

// With both day fields restricted, either is enough: "30 8 13 * 5" gives Friday the 8th, then
// Wednesday the 13th. The second 02-28T23:00 lies in 2032.
test.each([
  ['0 9 * * *', '2030-03-04T09:00:00', ['03-05T09:00', '03-06T09:00']],
  ['0 9 * * *', '2030-03-04T08:59:30', ['03-04T09:00', '03-05T09:00']],
  ['0 9 * * 1-5', '2030-03-08T17:00', ['03-11T09:00', '03-12T09:00']],
  ['30 8 13 * 5', '2030-03-04T00:00', ['03-08T08:30', '03-13T08:30']],
  ['0 9 */1 * 1', '2030-03-04T10:00', ['03-05T09:00', '03-06T09:00']],
  ['0 0 * * 7', '2030-03-04T00:00', ['03-10T00:00', '03-17T00:00']],
  ['0 9 * * 5-7', '2030-03-08T10:00', ['03-09T09:00', '03-10T09:00']],
  ['*/20 23 28 2 *', '2031-02-28T23:25', ['02-28T23:40', '02-28T23:00']],
  ['0 9 * * mon-fri', '2030-03-04T00:00', []],
  ['0 12 31 2 *', '2030-03-04T00:00', []],
  ['*/0 9 * * *', '2030-03-04T00:00', ['03-04T09:00', '03-04T09:01']],
  ['0 9 * *', '2030-03-04T00:00', []],
])('%s after %s', (cron, from, runs) => expect(shown(nextCronRuns(cron, at(from), 2))).toEqual(runs));

const home = process.env.TZ;
afterEach(() => {
  // Assigning undefined would store the text "undefined" as the zone.
  if (home === undefined) delete process.env.TZ;
  else process.env.TZ = home;
});

// Berlin has no 02:30 on 31 March 2030, so that day is passed over.
test.each([
  ['Europe/Berlin', '0 9 * * *', '2030-03-30T10:00', ['2030-03-31 09:00', '2030-04-01 09:00']],
  ['Europe/Berlin', '0 9 * * *', '2030-10-26T10:00', ['2030-10-27 09:00', '2030-10-28 09:00']],
  ['Europe/Berlin', '30 2 * * *', '2030-03-30T10:00', ['2030-04-01 02:30', '2030-04-02 02:30']],
  ['America/Sao_Paulo', '0 0 * * *', '2018-11-03T10:00', ['2018-11-05 00:00', '2018-11-06 00:00']],
  ['America/Sao_Paulo', '0 9 * * *', '2018-11-03T10:00', ['2018-11-04 09:00', '2018-11-05 09:00']],
  ['Australia/Lord_Howe', '15 * * * *', '2030-10-06T00:30', ['2030-10-06 01:15', '2030-10-06 03:15']],
  ['Asia/Kolkata', '0 9 29 2 *', '2027-03-01T00:00', ['2028-02-29 09:00']],
  ['America/New_York', '0 9 31 * *', '2030-01-31T10:00', ['2030-03-31 09:00', '2030-05-31 09:00']],
])('in %s, "%s" after %s', (zone, cron, from, runs) => {
  // Has to come before `from` is parsed, since that text has no offset.
  process.env.TZ = zone;
  const times = nextCronRuns(cron, new Date(from).getTime(), 2);
  expect(times.map((time) => new Date(time).toLocaleString('sv').slice(0, 16))).toEqual(runs);
});

const now = at('2030-03-04T10:00:00Z');
const minutes = (trigger: object) =>
  nextTriggerRuns(trigger as Trigger, now).map((time) => (time - now) / 60_000);

test('an interval goes on from its beginning', () => {
  // The first step falls on `now` itself and is dropped, which leaves four of five.
  expect(minutes({ type: 'every', minutes: 60 })).toEqual([60, 120, 180, 240]);
  expect(minutes({ type: 'every', minutes: 60, startAt: '2030-03-04T09:50:00Z' })).toEqual([
    50, 110, 170, 230, 290,
  ]);
  expect(minutes({ type: 'every', minutes: 60, startAt: '2030-03-04T10:30:00Z' })[0]).toBe(30);
  expect(minutes({ type: 'at', at: '2030-03-04T09:00:00Z' })).toEqual([]);
  expect(minutes({ type: 'webhook' })).toEqual([]);
});
