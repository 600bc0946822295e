/*
 * Runs events through viewRange and layOutEvents and checks the pieces, columns, lane rows and
 * conflicts that come out. The table writes a piece as its date and its minutes on the clock, not
 * the minutes elapsed since the day began. Its rows set their own zone, while the last test takes
 * the one that the process has.
 */
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { afterEach, expect, test } from 'vitest';
import { viewRange } from './calendar-views';
import { layOutEvents } from './lay-out-events';

const home = process.env.TZ;
afterEach(() => {
  if (home === undefined) delete process.env.TZ;
  else process.env.TZ = home;
});

/**
 * The cast hides that other fields are absent. Texts without an offset are local, so the zone must
 * be set first.
 */
const event = (id: string, start: string, end: string, more: Partial<CalendarEvent> = {}) =>
  ({
    id,
    start: new Date(start).toISOString(),
    end: new Date(end).toISOString(),
    allDay: false,
    ...more,
  }) as CalendarEvent;

// In the fourth row the clock shows 02:45 at the start and 02:15 at the end, minutes 165 and 135.
// An end before its start is replaced by the start plus 15, hence 180.
test.each([
  ['Europe/Berlin', 'the day has 23 hours', '2030-03-31T10:00', '2030-03-31T11:00', ['03-31 600-660']],
  ['Europe/Berlin', 'the day has 25 hours', '2030-10-27T23:15', '2030-10-27T23:45', ['10-27 1395-1425']],
  [
    'Europe/Berlin',
    'clocks go back',
    '2030-10-26T23:00',
    '2030-10-27T04:00',
    ['10-26 1380-1440', '10-27 0-240'],
  ],
  [
    'Europe/Berlin',
    'clocks go back during the event',
    '2030-10-27T00:45Z',
    '2030-10-27T01:15Z',
    ['10-27 165-180'],
  ],
  [
    'America/Sao_Paulo',
    'the day begins at one',
    '2018-11-03T23:00',
    '2018-11-04T02:00',
    ['11-03 1380-1440', '11-04 0-120'],
  ],
  [
    'Australia/Lord_Howe',
    'clocks move half an hour',
    '2030-10-06T09:00',
    '2030-10-06T10:00',
    ['10-06 540-600'],
  ],
  [
    'Asia/Kolkata',
    'the zone has half an hour',
    '2028-02-29T23:30',
    '2028-03-01T00:30',
    ['02-29 1410-1440', '03-01 0-30'],
  ],
  [
    'America/New_York',
    'a year ends',
    '2029-12-31T22:00',
    '2030-01-01T01:00',
    ['12-31 1320-1440', '01-01 0-60'],
  ],
])('in %s, where %s', (zone, _, start, end, pieces) => {
  process.env.TZ = zone;
  const { days } = viewRange('3day', new Date(start), 1);
  const layout = layOutEvents([event('a', start, end)], days);
  const segments = [...layout.days.values()].flatMap((day) => day.segments);
  expect(segments.map(({ day, startMin, endMin }) => `${day.slice(5)} ${startMin}-${endMin}`)).toEqual(
    pieces,
  );
});

test('a week begins at midnight, also when today began at one', () => {
  process.env.TZ = 'America/Sao_Paulo';
  // That Sunday begins at 01:00, and stepping back six days keeps the hour, so midnight must be
  // taken again after the step.
  const { from, days } = viewRange('week', new Date('2018-11-04T12:00'), 1);
  expect([from, days[0]]).toEqual([Date.parse('2018-10-29T00:00'), from]);
});

test('each event stands above the days, or in them', () => {
  const { days } = viewRange('week', new Date('2030-06-03T12:00'), 1);
  const {
    lanes,
    days: byDay,
    conflicts,
  } = layOutEvents(
    [
      event('trip', '2030-06-03T00:00', '2030-06-05T00:00', {
        allDay: true,
        startDate: '2030-06-03',
        endDate: '2030-06-05',
      }),
      event('night', '2030-06-04T12:00', '2030-06-05T12:00'),
      event('lunch', '2030-06-04T12:00', '2030-06-04T13:00'),
      event('call', '2030-06-04T12:30', '2030-06-04T12:45'),
    ],
    days,
  );
  // Night isn't marked all-day, but noon to noon is enough for a lane. It shares 4 June with trip,
  // so it needs a second row.
  expect(lanes.map(({ item, row }) => `${item.id} ${row}`)).toEqual(['trip 0', 'night 1']);
  expect([...byDay.values()].map(({ segments }) => segments.length)).toEqual([0, 2, 0, 0, 0, 0, 0]);
  expect(byDay.get('2030-06-04')?.columns.get('call')).toMatchObject({ col: 1, cols: 2 });
  // Night overlaps both too, but only events within the days are compared.
  expect([...conflicts].sort()).toEqual(['call', 'lunch']);
});
