// Days have 23, 24 or 25 hours, and some begin after midnight.
import { afterEach, expect, test } from 'vitest';
import { viewRange } from './calendar-views';
import { eventSpan, inAllDayLane, laneRows } from './day-layout';
import { dayKey, fromDayKey } from './days';
import { fmtTime, relativeFromNow } from './time-formats';

/**
 * Checks that spans, lanes and written times follow the local calendar rather than steps of 24
 * hours. Each test sets process.env.TZ before building its times, since a text without an offset
 * is read in the zone then in force. The hook puts back the zone found at load.
 */
const home = process.env.TZ;
afterEach(() => {
  // Assigning undefined would store the text "undefined" as the zone.
  if (home === undefined) delete process.env.TZ;
  else process.env.TZ = home;
});

const at = (text: string) => new Date(text).getTime();
const iso = (text: string) => new Date(text).toISOString();

test.each([
  ['Europe/Berlin', '2027-03-28'],
  ['Europe/Berlin', '2027-10-31'],
  ['America/New_York', '2027-03-14'],
  ['America/New_York', '2027-11-07'],
  ['Australia/Lord_Howe', '2027-10-03'],
  ['Asia/Beirut', '2027-03-28'],
  ['Asia/Beirut', '2027-10-31'],
])('in %s, a whole %s is one day', (zone, day) => {
  process.env.TZ = zone;
  const noon = iso(`${day}T12:00`);
  const span = eventSpan({ start: noon, end: noon, allDay: true });
  // The end is exclusive: noon to noon grows to the start of the next day, and one millisecond
  // earlier is still this day.
  expect([dayKey(span.start), dayKey(span.end - 1)]).toEqual([day, day]);
  const { days } = viewRange('3day', fromDayKey(day), 1);
  expect(laneRows([{ id: 'trip', ...span }], days)).toMatchObject([{ startCol: 0, endCol: 0 }]);
});

test('from midnight to midnight it is a whole day, also a short one', () => {
  process.env.TZ = 'Europe/Berlin';
  const [start, end] = [iso('2027-03-28T00:00'), iso('2027-03-29T00:00')];
  // This day has 23 hours, so a fixed 24 would keep it out of the lane.
  expect(inAllDayLane({ start, end, allDay: false })).toBe(true);
});

// The first two rows are both 35 hours apart, but cross two midnights and one.
test.each([
  ['2027-01-04T20:00', '2027-01-06T07:00', 'in 2 days'],
  ['2027-01-04T10:00', '2027-01-05T21:00', 'tomorrow'],
  ['2027-01-04T20:00', '2027-01-05T07:00', 'in 11 hr.'],
  ['2027-01-06T07:00', '2027-01-04T20:00', '2 days ago'],
  ['2027-11-06T23:00', '2027-11-08T00:00', 'in 2 days'],
  // The same day: it has 25 hours.
  ['2027-11-07T00:00', '2027-11-07T23:30', 'in 25 hr.'],
])('from %s, %s is %s', (now, time, words) => {
  process.env.TZ = 'America/New_York';
  expect(relativeFromNow(at(time), at(now), 'en')).toBe(words);
});

test('who comes to another time zone reads its times, also while the app runs', () => {
  process.env.TZ = 'America/New_York';
  const noon = at('2027-01-05T12:00');
  const here = fmtTime(noon, 'de');
  process.env.TZ = 'Europe/London';
  // A formatter that kept its first zone would write 12:00 twice.
  expect([here, fmtTime(noon, 'de')]).toEqual(['12:00', '17:00']);
});
