/*
 * Checks where a dragged row lands and how far the others shift, on plain arrays of heights.
 */
import { expect, test } from 'vitest';
import { dropSlot, roomFor, slotOffset } from './drop-slot';

/**
 * Row 2 has its centre at 125, and the other four have theirs at 25, 75, 125 and 175. Pulled by
 * -49 it is at 76 and stays; by -51 it is at 74 and passes one.
 */
const FIVE = [50, 50, 50, 50, 50];

test.each([
  ['the slightest pull down', FIVE, 2, 1, 3],
  ['a little up', FIVE, 2, -49, 2],
  ['past the middle of the row above', FIVE, 2, -51, 1],
  ['below them all', FIVE, 2, 400, 4],
  ['above them all', FIVE, 2, -400, 0],
  ['a low row over a high one', [120, 40], 1, -50, 1],
  ['a low row past the middle of a high one', [120, 40], 1, -81, 0],
])('%s finds its slot', (_, heights, from, dragY, slot) => {
  expect(dropSlot(heights, from, dragY)).toBe(slot);
});

test('the others close up around the row that moved', () => {
  const heights = [40, 60, 80, 100];
  const moved = (from: number, to: number) =>
    heights.map((_, index) =>
      index === from ? slotOffset(heights, from, to) : roomFor(heights, from, to, index),
    );
  // Row 0 passes 60 + 80 = 140, and each row it passed moves up by its 40.
  expect(moved(0, 2)).toEqual([140, -40, -40, 0]);
  expect(moved(3, 1)).toEqual([0, 100, 100, -140]);
});
