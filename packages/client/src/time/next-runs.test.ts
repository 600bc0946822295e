import type { Trigger } from '@ruvo/protocol/time/triggers';
import { expect, test } from 'vitest';
import { nextCronRuns, nextTriggerRuns } from './next-runs';

const at = (text: string) => new Date(text).getTime();
const shown = (times: number[]) =>
  times.map((time) => new Date(time).toLocaleString('sv').slice(5, 16).replace(' ', 'T'));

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

const now = at('2030-03-04T10:00:00Z');
const minutes = (trigger: object) =>
  nextTriggerRuns(trigger as Trigger, now).map((time) => (time - now) / 60_000);

test('an interval goes on from its beginning', () => {
  expect(minutes({ type: 'every', minutes: 60 })).toEqual([60, 120, 180, 240]);
  expect(minutes({ type: 'every', minutes: 60, startAt: '2030-03-04T09:50:00Z' })).toEqual([
    50, 110, 170, 230, 290,
  ]);
  expect(minutes({ type: 'every', minutes: 60, startAt: '2030-03-04T10:30:00Z' })[0]).toBe(30);
  expect(minutes({ type: 'at', at: '2030-03-04T09:00:00Z' })).toEqual([]);
  expect(minutes({ type: 'webhook' })).toEqual([]);
});
