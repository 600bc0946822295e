/*
 * Checks the arithmetic of fitting, zooming and coming to rest on a screen of 400 by 800, with
 * positions counted from its middle.
 */
import { expect, test } from 'vitest';
import { FITTED, fit, settled, zoomed } from './placement';

const SCREEN = { width: 400, height: 800 };
/** As wide as the screen. */
const PICTURE = { width: 400, height: 300 };

test('a picture is fitted by whichever side is longer for its frame', () => {
  // The ratios are 400 / 4000 = 0.1 and 800 / 3000 = 0.27; the smaller one wins.
  expect(fit({ width: 4000, height: 3000 }, SCREEN)).toEqual(PICTURE);
  // Here the height decides: 800 / 40 = 20 is less than 400 / 10 = 40.
  expect(fit({ width: 10, height: 40 }, SCREEN)).toEqual({ width: 200, height: 800 });
});

test('what lies under the fingers stays there while they zoom', () => {
  const finger = { x: 120, y: -80 };
  const from = { scale: 1.5, x: 30, y: 10 };
  const to = zoomed(from, 3, finger);
  // Turns the finger's place into the picture's own unscaled coordinates. Across, that is (120 -
  // 30) / 1.5 = 60 before, and (120 + 60) / 3 = 60 after.
  const under = ({ scale, x, y }: typeof from) => [(finger.x - x) / scale, (finger.y - y) / scale];
  expect(under(to)).toEqual(under(from));
});

// At scale 2 the picture is 800 by 600, so it may move 200 sideways but not up or down. At scale 4
// it may move 600 and 200.
test.each([
  ['too small', { scale: 0.4, x: 50, y: 50 }, FITTED],
  ['too large', { scale: 9, x: 0, y: 0 }, { scale: 4, x: 0, y: 0 }],
  ['beyond its edge', { scale: 2, x: 900, y: 20 }, { scale: 2, x: 200, y: 0 }],
  ['within reach', { scale: 4, x: -600, y: 100 }, { scale: 4, x: -600, y: 100 }],
])('%s, it comes to rest where it may', (_name, from, to) => {
  expect(settled(from, PICTURE, SCREEN)).toEqual(to);
});
