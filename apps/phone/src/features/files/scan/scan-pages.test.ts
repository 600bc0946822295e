/*
 * Pins down the limits of the page helpers: how many pages fit, when a page is resized and how its
 * file is called.
 */
import { expect, test } from 'vitest';
import { addPage, fitScan, scanFileName } from './scan-pages';

test('ten pages are enough', () => {
  const page = { uri: 'a', w: 1, h: 1 };
  const nine = Array(9).fill(page);
  // Nine pages take a tenth; the eleventh is dropped without an error.
  expect(addPage(nine, page)).toHaveLength(10);
  expect(addPage([...nine, page], page)).toHaveLength(10);
});

// Covers both orientations, an edge of exactly 2048, which still fits, and a width of zero.
test.each([
  [4000, 3000, { width: 2048 }],
  [3000, 4000, { height: 2048 }],
  [2048, 1536, null],
  [0, 4000, null],
])('a page of %d × %d is resized to %j', (width, height, size) => {
  expect(fitScan(width, height)).toEqual(size);
});

test('pages are named after their time, and numbered', () => {
  // Months count from 0 in a Date, so this is 2 January and gives 0102.
  const time = new Date(2030, 0, 2, 3, 4, 5);
  expect(scanFileName(time, 1, 1)).toBe('scan-20300102-030405.jpg');
  expect(scanFileName(time, 2, 3)).toBe('scan-20300102-030405-p2.jpg');
});
