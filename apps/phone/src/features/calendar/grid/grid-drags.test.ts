/*
 * Checks the arithmetic behind the grid: touches become spans, drags become moves or new lengths,
 * and the first view and a free hour are chosen. Minutes of the day are meant as clock readings,
 * which the tests on a day with a clock change pin down. Several cases run at two text scales,
 * because the result must not depend on how large the grid is drawn.
 */
import { atMinutes } from '@ruvo/client/time/days';
import { afterEach, expect, test, vi } from 'vitest';
import { freeHour } from './event-place';
import {
  columnAt,
  commitMove,
  commitResize,
  firstMinute,
  gridOf,
  newSpan,
  shiftOf,
  xOf,
  yOf,
} from './grid-drags';

// Some tests set the time zone; without this, later ones would run in it too.
afterEach(() => vi.unstubAllEnvs());

const DAY = new Date(2027, 4, 12).getTime();
const at = (hours: number, minutes = 0, day = 0) => new Date(2027, 4, 12 + day, hours, minutes).getTime();
/**
 * Shows local clock times without the date, so an end at the next midnight reads 00:00.
 */
const clockOf = ({ start, end }: { start: number; end: number }) =>
  [start, end].map((time) => new Date(time).toTimeString().slice(0, 5)).join('–');

// The pairs are minutes of the day. 1435 is 23:55: it goes back to 23:45, and the usual half hour
// is cut off at midnight.
test.each([
  ['a tap', [607, 607], '10:00–10:30'],
  ['a tap at the end of the day', [1435, 1435], '23:45–00:00'],
  ['drawn downwards', [855, 945], '14:15–15:45'],
  ['drawn upwards', [855, 780], '13:00–14:15'],
  ['let go where it began', [855, 855], '14:15–14:45'],
] as const)('%s asks for a new event', (_, [from, to], expected) => {
  expect(clockOf(newSpan(DAY, from, to))).toBe(expected);
});

test('on the day on which an hour is missing, a tap at ten means ten, and one in that hour the next', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  // In Berlin the clock jumps from 02:00 to 03:00 on this day. Counted as time passed since
  // midnight, minute 600 would be 11:00.
  const day = new Date(2027, 2, 28).getTime();
  const taps = [600, 120, 150].map((minute) => clockOf(newSpan(day, minute, minute)));
  expect(taps).toEqual(['10:00–10:30', '03:00–03:30', '03:30–04:00']);
});

test('a touch beside the days belongs to the nearest', () => {
  for (const scale of [1, 1.7]) {
    // At 10 the touch is still before the first column, and at 390 it is on the outer edge. A
    // touch right on a border belongs to the column that begins there.
    const grid = gridOf([DAY, DAY, DAY], 390, scale);
    expect([10, xOf(0, grid) + 2, xOf(1, grid), 390].map((x) => columnAt(x, grid))).toEqual([0, 0, 1, 2]);
  }
});

const week = (scale: number) => gridOf([DAY, DAY, DAY, DAY, DAY, DAY, DAY], 390, scale);

test.each([
  ['a little', 0.4, 7, null],
  ['over to the next day', 1.4, 20, [at(9, 15, 1), at(10, 15, 1)]],
  ['beyond the last day', 9, 0, [at(9, 0, 4), at(10, 0, 4)]],
  ['up', 0, -68, [at(7, 45), at(8, 45)]],
] as const)('an event that is dragged %s, also in large text', (_, columns, minutes, expected) => {
  // The event starts in column 2 of 0 to 6, so 9 columns to the side are cut to 4. Minutes go to
  // the nearest quarter: 20 becomes 15, -68 becomes -75, and 7 becomes 0, which with no change of
  // day gives null.
  for (const grid of [week(1), week(1.7)]) {
    const shift = shiftOf(columns * grid.colW, yOf(minutes, grid.scale), 2, grid);
    const moved = commitMove({ start: at(9), end: at(10) }, shift);
    expect(moved && [moved.start, moved.end]).toEqual(expected);
  }
});

test('an event keeps its time of day over a change of clocks', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  const start = new Date(2027, 2, 27, 9).getTime();
  // The next 09:00 is just 23 hours away here; adding 24 hours would end at 10:00.
  const moved = commitMove({ start, end: start + 3_600_000 }, { days: 1, minutes: 0 });
  expect(moved && clockOf(moved)).toBe('09:00–10:00');
});

test('where an hour is missing, an event still lies under the finger that has moved it', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  const night = { start: new Date(2027, 2, 28, 1).getTime(), end: new Date(2027, 2, 28, 1, 30).getTime() };
  // 540 minutes after 01:00 must read 10:00, although only eight hours pass. In the same way, the
  // end at 01:30 goes to 04:30 and not to 05:30.
  const moved = [commitMove(night, { days: 0, minutes: 540 }), commitResize(night, yOf(180, 1), 1)];
  expect(moved.map((span) => span && clockOf(span))).toEqual(['10:00–10:30', '01:00–04:30']);
});

test('an event can be made no shorter than a quarter of an hour', () => {
  const span = { start: at(9), end: at(9, 45) };
  for (const scale of [1, 1.7]) {
    // An hour less would put the end at 08:45, before the start, so it stops at 09:15.
    expect(commitResize(span, yOf(-60, scale), scale)).toEqual({ start: at(9), end: at(9, 15) });
    expect(commitResize(span, yOf(7, scale), scale)).toBeNull();
  }
});

test('at first the grid shows what comes next today, or the morning', () => {
  const days = [DAY];
  // Today the view starts 90 minutes before now, 615 - 90 = 525, but not before midnight. When
  // today isn't shown, it starts half an hour before work: 540 - 30 = 510.
  expect(firstMinute({ days }, atMinutes(DAY, 615), '09:00')).toBe(525);
  expect(firstMinute({ days }, atMinutes(DAY, 30), '09:00')).toBe(0);
  expect(firstMinute({ days }, at(9, 0, 3), '09:00')).toBe(510);
  expect(firstMinute({ days }, at(9, 0, 3), '')).toBe(450);
});

test('an empty day invites in sight, and beside what the assistant will do', () => {
  // From 16:30 to 22:30, the hours wholly in sight are 17 to 21. A run at 17:30 takes 17 but
  // leaves 18 free, as it lies exactly half an hour before it. Forty minutes hold no whole hour.
  const inSight = { from: 16.5 * 60, to: 22.5 * 60 };
  expect(freeHour(9, { from: 0, to: 24 * 60 }, [])).toBe(9);
  expect(freeHour(9, inSight, [])).toBe(17);
  expect(freeHour(9, inSight, [17 * 60 + 30])).toBe(18);
  expect(freeHour(9, { from: 0, to: 40 }, [])).toBeUndefined();
});
