/*
 * Checks that equal data keeps its identity, in loaded JSON and in what a selector builds. `toBe`
 * compares objects themselves, where `toEqual` would also accept a copy.
 */
import { expect, test } from 'vitest';
import { keepSame } from './keep-same';
import { selecting } from './useSelected';

const copy = <T>(value: T): T => JSON.parse(JSON.stringify(value));

test('what was loaded anew and says the same stays the same object', () => {
  const before = {
    rows: [
      { id: 'a', tags: ['x'] },
      { id: 'b', tags: [] },
    ],
    user: { name: 'Ann' },
    more: 1,
  };
  expect(keepSame(before, copy(before))).toBe(before);

  // A new first item moves the old rows from 0 and 1 to 1 and 2. They are found by id, so they
  // stay the same objects.
  const now = keepSame(before, { rows: [{ id: 'c' }, ...copy(before.rows)], user: { name: 'Bob' } });
  expect(now).toEqual({ rows: [{ id: 'c' }, ...before.rows], user: { name: 'Bob' } });
  expect(now.rows.slice(1).every((row, index) => row === before.rows[index])).toBe(true);
  expect(keepSame([1, 2], [1])).toEqual([1]);
  expect(keepSame({ a: undefined }, { b: undefined })).toEqual({ b: undefined });
});

test('a selector that builds a list runs once per state and gives the same list without news', () => {
  let state = { rows: [1, 2, 3] };
  let runs = 0;
  const read = selecting(
    () => state,
    ({ rows }) => {
      runs += 1;
      return rows.filter((row) => row > 1);
    },
  );
  const first = read();
  expect([read() === first, runs]).toEqual([true, 1]);
  state = { rows: [0, 2, 3] };
  // The state is new, so the selector runs again, but [2, 3] equals the last result and the old
  // list is returned.
  expect(read()).toBe(first);
  state = { rows: [4] };
  expect(read()).toEqual([4]);
});
