/*
 * Checks the words for due dates against a fixed now, 8:00 on 4 March 2026 in local time.
 */
import { expect, test } from 'vitest';
import { dueLabel } from './due-label';

/**
 * Months count from 0, so 2 is March.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2026, 2, day, hour, minute);

test('work is due on a day of this place', () => {
  const now = at(4, 8).getTime();
  // The last two stand on either side of the limit: 6 days ahead names the weekday, 7 days
  // doesn't.
  const labels = [at(4, 7), at(4, 23, 30), at(5, 0, 10), at(10, 9), at(11, 9)].map((time) =>
    dueLabel(time.toISOString(), now),
  );
  expect(labels).toEqual(['Overdue · Mar 4', 'Due today', 'Due tomorrow', 'Due Tue, Mar 10', 'Due Mar 11']);
  expect([null, '', undefined].map((none) => dueLabel(none, now))).toEqual(Array(3).fill('No due date'));
});
