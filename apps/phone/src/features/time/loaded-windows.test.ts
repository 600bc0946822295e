/*
 * Checks the arithmetic of loaded stretches on small numbers, above all at the edges, where a
 * start belongs to a window and its end doesn't.
 */
import { expect, test } from 'vitest';
import { clipWindows, covered, gapsIn, mergeWindow, type TimeWindow, touches } from './loaded-windows';

const windows: TimeWindow[] = [
  [0, 10],
  [20, 30],
];

// Meeting at an edge is enough: 10 to 20 closes the gap to 0 to 30, while 11 to 19 stays apart.
test.each<[number, number, TimeWindow[]]>([
  [10, 20, [[0, 30]]],
  [
    11,
    19,
    [
      [0, 10],
      [11, 19],
      [20, 30],
    ],
  ],
  [5, 25, [[0, 30]]],
])('%i to %i joins what it touches', (from, to, joined) =>
  expect(mergeWindow(windows, from, to)).toEqual(joined),
);

// For 5 to 15, the first window moves the known time on to 10, and the gap is cut at 15.
test.each<[number, number, TimeWindow[]]>([
  [
    -5,
    35,
    [
      [-5, 0],
      [10, 20],
      [30, 35],
    ],
  ],
  [5, 15, [[10, 15]]],
  [2, 8, []],
  [12, 18, [[12, 18]]],
])('between %i and %i lies unknown', (from, to, gaps) => expect(gapsIn(windows, from, to)).toEqual(gaps));

test('only one stretch covers another, and what is forgotten is cut off', () => {
  const isCovered = [
    covered([[0, 30]], 5, 30),
    covered([[0, 30]], 5, 31),
    covered(windows, 5, 25),
    // What begins as the stretch ends wasn't loaded with it.
    covered([[0, 30]], 30, 30),
  ];
  expect(isCovered).toEqual([true, false, false, false]);
  expect(clipWindows(windows, [[5, 22]])).toEqual([
    [5, 10],
    [20, 22],
  ]);
});

// Without length, 10 to 10 still counts by its start; 0 to 10 has ended by then.
test.each([
  [0, 10, false],
  [10, 10, true],
  [5, 11, true],
  [19, 30, true],
  [20, 30, false],
])('an event from %i to %i lies between 10 and 20: %s', (start, end, isIn) => {
  const event = { start: new Date(start).toISOString(), end: new Date(end).toISOString() };
  expect(touches(event, [10, 20])).toBe(isIn);
});
