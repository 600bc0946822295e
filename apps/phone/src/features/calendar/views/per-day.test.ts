/*
 * Checks on which days `perDay` puts an event and in which order a day lists them. The events are
 * made from drafts with local times, and the results are compared by their titles alone.
 */
import { type CalendarEvent, DEFAULT_CALENDAR_SETTINGS } from '@ruvo/protocol/time/calendar';
import { afterEach, expect, test, vi } from 'vitest';
import { draftEvent } from '#/features/time/drafts';
import { perDay } from './per-day';

// A time zone that one test has set must not reach the next.
afterEach(() => vi.unstubAllEnvs());

const known = { calendars: [], settings: DEFAULT_CALENDAR_SETTINGS };

const event = (title: string, start: Date, end: Date, more: Partial<CalendarEvent> = {}) => ({
  ...draftEvent(known, { title, start: start.toISOString(), end: end.toISOString() }),
  ...more,
});

/**
 * The map has its keys in the order of `days`, so a day without events shows as an empty list.
 */
const titles = (days: Date[], events: CalendarEvent[]) =>
  [...perDay(days.map(Number), events).values()].map((ofDay) => ofDay.map(({ title }) => title));

const on = (day: number, hours = 0, minutes = 0) => new Date(2027, 4, day, hours, minutes);

test('each day has the events that touch it, the earliest and longest first', () => {
  const events = [
    event('breakfast', on(13, 8), on(13, 9)),
    event('party', on(12, 23), on(13, 1)),
    event('midnight', on(13), on(13)),
    event('until midnight', on(12, 22), on(13)),
    event('birthday', on(13), on(14), { allDay: true, startDate: '2027-05-13', endDate: '2027-05-14' }),
    event('trip', on(13), on(15), { allDay: true, startDate: '2027-05-13', endDate: '2027-05-15' }),
  ];
  // An end doesn't count: 'until midnight' stays on the 12th, yet 'midnight', which has no length,
  // is on the 13th.
  expect(titles([on(12), on(13), on(14), on(15)], events)).toEqual([
    ['until midnight', 'party'],
    ['party', 'trip', 'birthday', 'midnight', 'breakfast'],
    ['trip'],
    [],
  ]);
});

test('a day with an hour more ends at its own midnight', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  // Clocks go back that day, so 24 hours after its start it is only 23:00.
  const late = event('late', new Date(2027, 9, 31, 23, 15), new Date(2027, 9, 31, 23, 45));
  expect(titles([new Date(2027, 9, 31), new Date(2027, 10, 1)], [late])).toEqual([['late'], []]);
});
