/*
 * Checks when quiet hours apply and when they end, in several time zones and on nights when the
 * clocks change. Each row gives a local time and the expected end in UTC, or null where it isn't
 * quiet. The other tests cover how stored minutes are read and how times of day are stepped.
 */
import { fmtMinutes } from '@ruvo/client/time/time-of-day';
import { afterEach, expect, test } from 'vitest';
import { decide, inQuietHours, parseQuiet, quietEnd, stepMinutes } from './quiet-hours';

/**
 * Night runs over midnight, from 1320 to 420, and noon within one day, from 780 to 900, so both
 * branches of inQuietHours are taken.
 */
const night = { enabled: true, startMin: 22 * 60, endMin: 7 * 60 };
const noon = { enabled: true, startMin: 13 * 60, endMin: 15 * 60 };

const zone = process.env.TZ;
afterEach(() => {
  process.env.TZ = zone;
});

// Clocks go forward on March 14, at two in the morning, and back on November 7.
test.each([
  ['America/New_York', '2027-01-05T21:59', night, null],
  ['America/New_York', '2027-01-05T22:00', night, '2027-01-06T12:00:00.000Z'],
  ['America/New_York', '2027-01-06T06:59:59', night, '2027-01-06T12:00:00.000Z'],
  ['America/New_York', '2027-01-06T07:00', night, null],
  ['Asia/Kathmandu', '2027-01-05T23:30', night, '2027-01-06T01:15:00.000Z'],
  ['America/New_York', '2027-03-13T23:00', night, '2027-03-14T11:00:00.000Z'],
  ['America/New_York', '2027-11-06T23:00', night, '2027-11-07T12:00:00.000Z'],
  // Half past two doesn't come that night, but in the next one.
  ['America/New_York', '2027-03-14T01:00', { ...night, endMin: 150 }, '2027-03-14T07:00:00.000Z'],
  ['America/New_York', '2027-03-14T23:00', { ...night, endMin: 150 }, '2027-03-15T06:30:00.000Z'],
  ['Asia/Beirut', '2027-03-28T23:00', { ...night, endMin: 0 }, '2027-03-28T21:00:00.000Z'],
  // Ten past one for the second time that night.
  ['America/New_York', '2027-11-07T06:10Z', { ...night, endMin: 90 }, '2027-11-07T06:30:00.000Z'],
  ['Europe/Berlin', '2027-01-05T14:59', noon, '2027-01-05T14:00:00.000Z'],
  ['Europe/Berlin', '2027-01-05T15:00', noon, null],
  ['Europe/Berlin', '2027-01-05T14:00', { ...noon, enabled: false }, null],
  ['Europe/Berlin', '2027-01-05T13:00', { ...noon, endMin: noon.startMin }, null],
])('in %s, at %s, %o last until %s', (timeZone, time, quiet, end) => {
  // Has to be set before the Date is made, as a time without an offset is read as local time.
  process.env.TZ = timeZone;
  const moment = new Date(time);
  expect(inQuietHours(moment, quiet)).toBe(end !== null);
  // At 06:10Z on November 7 the first half past one, 05:30Z, is already over, so the end is the
  // second one, 06:30Z. Outside quiet hours the moment itself comes back.
  expect(quietEnd(moment, quiet).toISOString()).toBe(end ?? moment.toISOString());
  expect(decide('approval', moment, quiet)).toEqual({ deliver: true });
});

test('stored minutes are read as minutes of a day', () => {
  const read = (startMin: unknown, endMin: unknown) => parseQuiet({ enabled: 'true', startMin, endMin });
  // Numbers outside the day are moved to its nearest minute, and the text "true" doesn't count as
  // true.
  expect(read(1500, -5)).toEqual({ enabled: false, startMin: 1439, endMin: 0 });
  // A text isn't taken for a number, so "480" gives way to the default of 1320, while 419.6 is
  // rounded.
  expect(read('480', 419.6)).toEqual({ enabled: false, startMin: 1320, endMin: 420 });
  expect(parseQuiet(null)).toEqual(read(undefined, Number.NaN));
});

test('times of day are written and stepped around the clock', () => {
  expect([0, 420, 750, 1320].map(fmtMinutes)).toEqual(['12:00 AM', '7:00 AM', '12:30 PM', '10:00 PM']);
  // 0 - 30 leaves a remainder of -30, and adding a day makes it 1410.
  expect([stepMinutes(0, -30), stepMinutes(1410, 30)]).toEqual([1410, 0]);
});
