/*
 * Runs lists of scroll positions through `foldAt` and looks only at whether the controls end up
 * folded.
 */
import { expect, test } from 'vitest';
import { type Fold, foldAt } from './fold-rules';

const ROOM = 100;
/**
 * Each result is the state from which the next position is judged, as in real scrolling.
 */
const after = (ys: number[], isByFinger = true, from: Fold = { isFolded: false, turn: ys[0] ?? 0 }) =>
  ys.reduce((fold, y) => foldAt(y, fold, ROOM, isByFinger), from).isFolded;

// In "down, and back a little", 500 folds and becomes the turn; 480 is only 20 back, under the 24
// needed to unfold.
test.each([
  ['down', [400, 420, 430], true],
  ['hardly', [400, 410, 420, 400, 420], false],
  ['down and up again', [400, 500, 480, 470], false],
  ['down, and back a little', [400, 500, 490, 480], true],
  ['up, and then down', [400, 200, 230], true],
  ['down near the first hour', [0, 90], false],
  ['back to the first hour', [400, 500, 495, 90], false],
] as const)('the controls above the hours, as a finger scrolls %s', (_, ys, expected) => {
  expect(after([...ys])).toBe(expected);
});

test('hours that are scrolled by keys, or by themselves, change nothing', () => {
  expect(after([400, 900], false)).toBe(false);
  expect(after([600, 500], false, { isFolded: true, turn: 600 })).toBe(true);
});
