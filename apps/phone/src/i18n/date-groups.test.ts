/*
 * Checks that items are grouped by calendar day in local time rather than by hours elapsed.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { dateGroups } from './date-groups';

afterEach(() => vi.unstubAllEnvs());

test('items stand under their day, as it is where the reader is', () => {
  const now = new Date(2026, 4, 20, 0, 30).getTime();
  // At 00:30, 23:59 is only 31 minutes ago, yet yesterday. Midnight of May 13 is the first moment
  // within the seven days; one millisecond earlier is older, as is an unreadable time.
  const times = [
    new Date(2026, 4, 20, 0, 10),
    new Date(2026, 4, 19, 23, 59),
    new Date(2026, 4, 13),
    new Date(new Date(2026, 4, 13).getTime() - 1),
    'unreadable',
  ].map((time) => (time instanceof Date ? time.getTime() : time));

  const groups = dateGroups(times, (time) => time, now);
  expect(groups.map(({ title, data }) => [title, data.length])).toEqual([
    ['Today', 1],
    ['Yesterday', 1],
    ['Previous 7 days', 1],
    ['Older', 2],
  ]);
  expect(dateGroups([now], (time) => time, now)).toHaveLength(1);
});

test('the day after clocks went back, all of yesterday is yesterday', () => {
  vi.stubEnv('TZ', 'America/New_York');
  // This day lasts 25 hours, so going back 24 from its end would miss 00:10.
  const yesterday = [new Date(2026, 10, 1, 0, 10), new Date(2026, 10, 1, 23, 50)];
  const groups = dateGroups(yesterday, Number, new Date(2026, 10, 2, 12).getTime());
  expect(groups.map(({ title, data }) => [title, data.length])).toEqual([['Yesterday', 2]]);
});
