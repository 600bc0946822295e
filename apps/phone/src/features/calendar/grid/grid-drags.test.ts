import { atMinutes } from '@ruvo/client/time/days';
import { afterEach, expect, test, vi } from 'vitest';
import { freeHour } from './event-place';
import { columnAt, commitMove, commitResize, firstScroll, newSpan, shiftOf, yOf } from './grid-drags';

afterEach(() => vi.unstubAllEnvs());

const DAY = new Date(2027, 4, 12).getTime();
const at = (hours: number, minutes = 0, day = 0) => new Date(2027, 4, 12 + day, hours, minutes).getTime();
const clockOf = ({ start, end }: { start: number; end: number }) =>
  [start, end].map((time) => new Date(time).toTimeString().slice(0, 5)).join('–');

test.each([
  ['a tap', [607, 607], '10:00–10:30'],
  ['a tap at the end of the day', [1435, 1435], '23:45–00:00'],
  ['drawn downwards', [855, 945], '14:15–15:45'],
  ['drawn upwards', [855, 780], '13:00–14:15'],
  ['let go where it began', [855, 855], '14:15–14:45'],
] as const)('%s asks for a new event', (_, [from, to], expected) => {
  expect(clockOf(newSpan(DAY, from, to))).toBe(expected);
});

test('on the day on which an hour is missing, a tap at ten means ten', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  const day = new Date(2027, 2, 28).getTime();
  expect(clockOf(newSpan(day, 600, 600))).toBe('10:00–10:30');
});

test('a touch beside the days belongs to the nearest', () => {
  const columns = { days: [DAY, DAY, DAY], colW: 114 };
  expect([10, 50, 48 + 114, 48 + 342].map((x) => columnAt(x, columns))).toEqual([0, 0, 1, 2]);
});

const week = { colW: 48, dayIndex: 2, dayCount: 7 };

test.each([
  ['a little', 0.4 * 48, yOf(7), null],
  ['over to the next day', 1.4 * 48, yOf(20), [at(9, 15, 1), at(10, 15, 1)]],
  ['beyond the last day', 9 * 48, 0, [at(9, 0, 4), at(10, 0, 4)]],
  ['up', 0, yOf(-68), [at(7, 45), at(8, 45)]],
] as const)('an event that is dragged %s', (_, dx, dy, expected) => {
  const moved = commitMove({ start: at(9), end: at(10) }, shiftOf(dx, dy, week));
  expect(moved && [moved.start, moved.end]).toEqual(expected);
});

test('an event keeps its time of day over a change of clocks', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  const start = new Date(2027, 2, 27, 9).getTime();
  const moved = commitMove({ start, end: start + 3_600_000 }, { days: 1, minutes: 0 });
  expect(moved && clockOf(moved)).toBe('09:00–10:00');
});

test('an event can be made no shorter than a quarter of an hour', () => {
  const span = { start: at(9), end: at(9, 45) };
  expect(commitResize(span, yOf(-60))).toEqual({ start: at(9), end: at(9, 15) });
  expect(commitResize(span, yOf(7))).toBeNull();
});

test('at first the grid shows what comes next today, or the morning', () => {
  expect(firstScroll([DAY], atMinutes(DAY, 615), '09:00')).toBe(yOf(525));
  expect(firstScroll([DAY], atMinutes(DAY, 30), '09:00')).toBe(0);
  expect(firstScroll([DAY], at(9, 0, 3), '09:00')).toBe(yOf(510));
  expect(firstScroll([DAY], at(9, 0, 3), '')).toBe(yOf(450));
});

test('an empty day invites in sight, and beside what the assistant will do', () => {
  const inSight = { top: yOf(16.5 * 60), height: yOf(6 * 60) };
  expect(freeHour(9, { top: 0, height: 0 }, [])).toBe(9);
  expect(freeHour(9, inSight, [])).toBe(17);
  expect(freeHour(9, inSight, [17 * 60 + 30])).toBe(18);
  expect(freeHour(9, { top: 0, height: 30 }, [])).toBeUndefined();
});
