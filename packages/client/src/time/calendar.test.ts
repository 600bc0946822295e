/*
 * Checks the calendar's date arithmetic, layout, dragging and wording against fixed examples.
 * Times are written as local text, turned into epoch milliseconds and, where a moment is the
 * result, turned back into text for comparison. The zone is set to Berlin before the first of them
 * is read, and many cases lie on its changes of clocks, where a day has 23 or 25 hours. Later
 * tests rely on that zone, so a test that changes it must put it back.
 */
import { expect, test, vi } from 'vitest';
import { shiftAnchor, viewRange } from './calendar-views';
import { conflictIds, daySegments, eventSpan, inAllDayLane, laneRows, layoutColumns } from './day-layout';
import {
  addDays,
  addMinutes,
  addMonths,
  atMinutes,
  dayKey,
  fromDayKey,
  hmToMin,
  isSameDay,
  minutesOfDay,
  startOfWeek,
} from './days';
import { createRange, moveBy, resizeTo, yToMinutes } from './event-drags';
import { isRecurring, parseInstanceId, seriesOf } from './event-series';
import {
  fmtDatedDay,
  fmtDayNum,
  fmtDays,
  fmtTime,
  fmtTimeRange,
  relativeFromNow,
  viewTitle,
} from './time-formats';

// Clocks go forward on 31 March 2030 and back on 27 October.
process.env.TZ = 'Europe/Berlin';

/**
 * Text with a time but no zone is read as local time, so the result depends on TZ.
 */
const at = (text: string) => new Date(text).getTime();
const shown = (time: number) => `${dayKey(time)}T${new Date(time).toTimeString().slice(0, 5)}`;

// Days and months keep the time on the clock, while minutes count real time: 1440 of them over the
// lost hour end at 10:00, not 09:00. A day that the target month lacks becomes its last, which is
// 29 February in 2028. atMinutes goes by the clock as well: 600 is 10:00 even on the short day.
test.each([
  ['a day over the change of clocks', addDays(at('2030-03-30T09:00'), 1), '2030-03-31T09:00'],
  ['24 hours over it', addMinutes(at('2030-03-30T09:00'), 1440), '2030-03-31T10:00'],
  ['a month after 31 January', addMonths(at('2030-01-31T09:00'), 1), '2030-02-28T09:00'],
  ['a month before 31 March', addMonths(at('2028-03-31T09:00'), -1), '2028-02-29T09:00'],
  ['13 months on', addMonths(at('2029-12-31T09:00'), 14), '2031-02-28T09:00'],
  ['the week of a Sunday that begins on Monday', startOfWeek(at('2030-03-10T09:00'), 1), '2030-03-04T00:00'],
  ['the week of a Sunday', startOfWeek(at('2030-03-10T09:00'), 0), '2030-03-10T00:00'],
  ['600 minutes into a short day', atMinutes(at('2030-03-31T22:00'), 600), '2030-03-31T10:00'],
  ['the next month of a view', shiftAnchor('month', at('2030-01-31T00:00'), 1), '2030-02-28T00:00'],
])('%s', (_, time, text) => expect(shown(time)).toBe(text));

test('days have names that lead back', () => {
  // JavaScript's Date takes the years 0 to 99 for 1900 to 1999 when given as numbers, so year 99
  // shows whether that is handled.
  expect(dayKey(fromDayKey('0099-02-28'))).toBe('0099-02-28');
  // These two are 24 hours and 59 minutes apart and still on one day.
  expect(isSameDay(at('2030-10-27T00:00'), at('2030-10-27T23:59'))).toBe(true);
  expect(minutesOfDay(at('2030-01-01T10:30:30'))).toBe(630.5);
  // Hours and minutes aren't checked for their range: 24:99 gives 1440 + 99 = 1539. Minutes of one
  // digit or no text at all give the fallback.
  expect([hmToMin('9:05', 0), hmToMin('24:99', 0), hmToMin('9:5', 7), hmToMin(null, 7)]).toEqual([
    545, 1539, 7, 7,
  ]);
});

test('a month shows whole weeks, and every day once', () => {
  const { days, from, to } = viewRange('month', at('2030-10-15T12:00'), 1);
  expect(days).toHaveLength(42);
  expect([shown(from), shown(to)]).toEqual(['2030-09-30T00:00', '2030-11-11T00:00']);
  // Steps of 24 hours would name 27 October twice, as that day has 25.
  expect(new Set(days.map(dayKey)).size).toBe(42);
});

test('titles and times read as people write them', () => {
  const now = at('2030-06-01T12:00');
  const { days } = viewRange('week', now, 1);
  // The year may go only if the fourth argument allows it and now lies in the same year. Seen from
  // 2031, the title of a day in 2030 keeps it.
  expect(viewTitle('week', days, 'en', false, now)).toMatch(/May 27.*Jun 2, 2030/);
  expect(viewTitle('week', days, 'en', true, now)).toMatch(/^May 27.*Jun 2$/);
  expect(viewTitle('month', viewRange('month', now, 0).days, 'en', true, now)).toBe('June');
  expect(viewTitle('month', viewRange('month', now, 0).days, 'fa', true, now)).toBe('خرداد – تیر');
  expect(viewTitle('month', viewRange('month', now, 0).days, 'fa')).toBe('خرداد – تیر ۱۴۰۹');
  // Japanese and Korean formats put a word for day behind the number, which must not appear here.
  // In the Persian calendar 1 June is the 11th.
  expect(['ja', 'ko', 'fa'].map((locale) => fmtDayNum(now, locale))).toEqual(['1', '1', '۱۱']);
  expect(viewTitle('day', [now], 'en', true, at('2031-01-01T00:00'))).toBe('Sat, Jun 1, 2030');
  expect(fmtTimeRange(now, now + 3_600_000, 'de')).toMatch(/12:00.*13:00/);
  // An end in the small hours of the next day goes without a date; a day later it needs one. The
  // dots in the pattern allow for whichever kind of space stands before PM.
  expect(fmtTimeRange(now, at('2030-06-02T01:00'), 'en')).toMatch(/^12:00.PM – 1:00.AM$/);
  expect(fmtTimeRange(now, at('2030-06-03T01:00'), 'en')).toMatch(/^12:00.PM – Jun 3, 1:00.AM$/);
  // The end is the midnight after the last day, so a count of 3 ends on 4 June at 00:00 and reads
  // as 1 to 3 June.
  const whole = (count: number) => fmtDays(at('2030-06-01T00:00'), at(`2030-06-0${1 + count}T00:00`), 'en');
  expect(whole(1)).toBe('Saturday, June 1');
  expect(whole(3)).toMatch(/^Sat, Jun 1.–.Mon, Jun 3$/);
  const inJanuary = at('2031-01-02T09:00');
  expect(fmtDatedDay(now, inJanuary, 'long', 'en')).toBe('Saturday, June 1, 2030');
  expect(fmtDatedDay(now, now, 'short', 'en')).toBe('Sat, Jun 1');
  expect(fmtDays(at('2030-12-31T00:00'), inJanuary, 'en', inJanuary)).toMatch(/2030.+2031$/);
  // Half a minute ahead rounds up to one, half a minute ago to none.
  expect(relativeFromNow(now + 30_000, now, 'en')).toBe('in 1 min.');
  expect(relativeFromNow(now - 30_000, now, 'en')).toBe('now');
});

test('who comes to a zone with the same time as theirs reads summer by the new one', () => {
  // In January both zones are five hours behind UTC, so a formatter kept by the current offset
  // would be reused wrongly. In July New York is only four behind, and 13:00 UTC is 9:00 there but
  // 8:00 in Bogota.
  vi.useFakeTimers({ now: at('2030-01-10T12:00') });
  const july = Date.UTC(2030, 6, 1, 13);
  const times = ['America/New_York', 'America/Bogota'].map((zone) => {
    vi.stubEnv('TZ', zone);
    return fmtTime(july, 'de');
  });
  expect(times).toEqual(['9:00', '8:00']);
  vi.useRealTimers();
  // Brings Berlin back, which the tests below need.
  vi.unstubAllEnvs();
});

/**
 * Hours may be fractions or go past 24: 9.5 is 09:30, and 26 is 02:00 on the following day.
 */
const hours = (id: string, from: number, to: number) => ({
  id,
  start: at('2030-06-03T00:00') + from * 3_600_000,
  end: at('2030-06-03T00:00') + to * 3_600_000,
});
/**
 * Each entry reads as column, number of columns, and columns covered.
 */
const columns = (...items: ReturnType<typeof hours>[]) =>
  Object.fromEntries([...layoutColumns(items)].map(([id, { col, cols, span }]) => [id, [col, cols, span]]));

test('what overlaps stands side by side', () => {
  // c begins as a ends and takes over its column, yet all three share the width of two, because b
  // overlaps both.
  expect(columns(hours('a', 9, 10), hours('b', 9.5, 10.5), hours('c', 10, 11))).toEqual({
    a: [0, 2, 1],
    b: [1, 2, 1],
    c: [0, 2, 1],
  });
  expect(columns(hours('a', 9, 10), hours('b', 10, 11))).toEqual({ a: [0, 1, 1], b: [0, 1, 1] });
  // By 10:00 both b and c have ended, so d covers their two columns.
  expect(columns(hours('a', 9, 12), hours('b', 9, 10), hours('c', 9, 9.5), hours('d', 10, 11))).toEqual({
    a: [0, 3, 1],
    b: [1, 3, 1],
    c: [2, 3, 1],
    d: [1, 3, 2],
  });
  // The first lasts under five minutes and ends before the second begins at about 10:10. They
  // stand side by side all the same, but don't count as a conflict, which goes by the real times.
  const short = [hours('a', 10, 10.08), hours('b', 10.17, 11)];
  expect(columns(...short)).toMatchObject({ a: [0, 2, 1], b: [1, 2, 1] });
  expect(conflictIds(short).size).toBe(0);
  expect([...conflictIds([hours('a', 9, 10), hours('b', 9.5, 11), hours('c', 10, 12)])].sort()).toEqual([
    'a',
    'b',
    'c',
  ]);
});

test('a night falls into two days', () => {
  const days = viewRange('week', at('2030-06-03T00:00'), 1).days;
  const segments = daySegments(hours('a', 22, 26), days).map(
    ({ day, startMin, endMin, startsBefore, endsAfter }) => [day, startMin, endMin, startsBefore, endsAfter],
  );
  expect(segments).toEqual([
    ['2030-06-03', 1320, 1440, false, true],
    ['2030-06-04', 0, 120, true, false],
  ]);
  // Without any length at midnight, it belongs to the day that begins and still gets 15 minutes.
  expect(daySegments(hours('b', 24, 24), days)).toMatchObject([
    { day: '2030-06-04', startMin: 0, endMin: 15 },
  ]);
  const spring = viewRange('3day', at('2030-03-30T00:00'), 1).days;
  const trip = { id: 'c', start: at('2030-03-30T20:00'), end: at('2030-04-01T08:00') };
  // Minutes go by the clock, so the day of 23 hours also ends at 1440.
  expect(daySegments(trip, spring).map(({ endMin }) => endMin)).toEqual([1440, 1440, 480]);
});

const event = (more: object) => ({
  start: '2030-06-03T00:00:00Z',
  end: '2030-06-03T01:00:00Z',
  allDay: true,
  ...more,
});
test('what lasts for days stands in rows above them', () => {
  const week = viewRange('week', at('2030-06-03T00:00'), 1).days;
  // The end date is the day after the last: 3 to 5 June fills columns 0 and 1.
  const days = (id: string, startDate: string, endDate: string) => ({
    id,
    ...eventSpan(event({ startDate, endDate })),
  });
  const rows = laneRows(
    [
      days('c', '2030-06-05', '2030-06-06'),
      days('b', '2030-06-04', '2030-06-06'),
      days('a', '2030-06-03', '2030-06-05'),
    ],
    week,
  );
  // Rows are given out by start, not in the order passed in. b meets a in column 1 and moves down;
  // c starts after a has ended and goes back to row 0.
  expect(rows.map(({ item, startCol, endCol, row }) => [item.id, startCol, endCol, row])).toEqual([
    ['a', 0, 1, 0],
    ['b', 1, 2, 1],
    ['c', 2, 2, 0],
  ]);
  // An event with times that lasts 24 hours goes into the lane too.
  expect(inAllDayLane(event({ allDay: false, end: '2030-06-04T00:00:00Z' }))).toBe(true);
  expect(
    laneRows(
      rows.map(({ item }) => item),
      [],
    ),
  ).toEqual([]);
});

test('fingers snap to quarters of an hour', () => {
  // The start snaps from 09:07 to 09:00 and the hour's length stays, also over the change of
  // clocks.
  const moved = moveBy(at('2030-03-30T09:07'), at('2030-03-30T10:07'), 0, 1);
  expect([shown(moved.start), shown(moved.end)]).toEqual(['2030-03-31T09:00', '2030-03-31T10:00']);
  // 40 minutes back from 09:30 would be before the start, so a quarter of an hour remains.
  expect(shown(resizeTo(at('2030-06-03T09:00'), -40, at('2030-06-03T09:30')))).toBe('2030-06-03T09:15');
  // A mere tap gets the default length of 30 minutes, cut off at midnight if need be. Dragging
  // upwards swaps the ends, and 655 is rounded out to 660.
  expect(createRange(607, 607, 30)).toEqual({ startMin: 600, endMin: 630 });
  expect(createRange(1439, 1439, 30)).toEqual({ startMin: 1425, endMin: 1440 });
  expect(createRange(655, 600, 30)).toEqual({ startMin: 600, endMin: 660 });
  expect(yToMinutes(9999, 48)).toBe(1440);
});

test('one of a row knows its row', () => {
  // Only the first tilde separates, and both sides must have something in them; otherwise the
  // result is null.
  expect(parseInstanceId('abc~x~y')).toEqual({ masterId: 'abc', originalStart: 'x~y' });
  expect(['~x', 'abc~', 'abc'].map(parseInstanceId)).toEqual([null, null, null]);
  // The id alone is enough to tell that an event recurs and to find its series.
  expect(isRecurring({ id: 'abc~x', recurringEventId: null, recurrence: null })).toBe(true);
  expect(seriesOf({ id: 'abc~x', recurringEventId: null })).toBe('abc');
});
