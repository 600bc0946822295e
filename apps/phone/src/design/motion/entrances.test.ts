/*
 * `toBe` compares identity: `rise()` and `rise(280, 5)` must meet at the same cached animation,
 * under the key '280:5'.
 */
import { expect, test } from 'vitest';
import { pop, rise } from './entrances';
import { staggerDelay } from './motion';

test('entrances of the same length and way are one animation, and late ones wait no longer than the ninth', () => {
  expect(rise()).toBe(rise(280, 5));
  expect(pop()).toBe(rise(260, 4));
  expect(pop()).not.toBe(rise());
  expect([0, 3, 8, 20].map(staggerDelay)).toEqual([0, 120, 320, 320]);
});
