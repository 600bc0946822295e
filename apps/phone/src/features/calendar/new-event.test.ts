/*
 * Checks with fixed times in May 2027 how a new event gets its start, end and title, and what is
 * left of a line once it has been sent.
 */
import { expect, test } from 'vitest';
import { eventFrom, nextStart } from './new-event';
import { withoutSent } from './without-sent';

/**
 * Months count from zero, so 4 is May. Without hours it gives local midnight, the form in which a
 * day is passed on.
 */
const on = (day: number, hours = 0, minutes = 0) => new Date(2027, 4, day, hours, minutes).getTime();
const shown = { day: on(12), defaultMin: 45 };

test('a new event begins at nine, or at the next half hour', () => {
  expect(nextStart(on(14), on(12, 15, 10))).toBe(on(14, 9));
  // Nine on the 10th has passed by 15:10 on the 12th, so the later of the two wins: 15:10 rounded
  // up to 15:30.
  expect(nextStart(on(10), on(12, 15, 10))).toBe(on(12, 15, 30));
  expect(nextStart(on(12), on(12, 7))).toBe(on(12, 9));
});

test('what a line leaves open comes from the calendar', () => {
  expect(eventFrom('Lunch', undefined, shown)).toMatchObject({
    start: on(12, 9),
    end: on(12, 9, 45),
    title: 'Lunch',
  });
  const start = new Date(on(13, 13)).toISOString();
  // The 90 minutes that were read win over the default of 45.
  expect(eventFrom('lunch at one', { title: 'Lunch', start, durationMin: 90 }, shown)).toMatchObject({
    start: on(13, 13),
    end: on(13, 14, 30),
    title: 'Lunch',
  });
});

test('whole days are those that were named', () => {
  const days = { allDay: true, startDate: '2027-05-20', endDate: '2027-05-23' };
  expect(eventFrom('Trip', days, shown)).toMatchObject({ start: on(20), end: on(23) });
  // Without an end, the first day alone is meant, up to the next midnight.
  const { endDate: _, ...day } = days;
  expect(eventFrom('Trip', day, shown)).toMatchObject({ start: on(20), end: on(21) });
});

test('what was written while a line was being read stays', () => {
  expect(withoutSent('Lunch', 'Lunch')).toBe('');
  expect(withoutSent('Lunch Buy bread', 'Lunch')).toBe('Buy bread');
  expect(withoutSent('Buy bread', 'Lunch')).toBe('Buy bread');
});
