/*
 * Checks the arithmetic behind sliders and pinches without drawing anything.
 */
import { expect, test } from 'vitest';
import { sliderFraction, sliderLabel, sliderValue } from '#/design/fields/slider-values';
import { gestureView } from './gesture-view';

// A third of the way, 3.3, goes to the nearest half, 3.5. A fraction of 1.2 stops at the end,
// exactly 0.3 with no rounding residue. An empty range gives fraction 0.
test('a slider snaps to its steps and says no more digits than they have', () => {
  expect(sliderValue(0.33, 0, 10, 0.5)).toBe(3.5);
  expect(sliderValue(0.33, 0, 10)).toBeCloseTo(3.3);
  expect(sliderValue(1.2, 0, 0.3, 0.1)).toBe(0.3);
  expect([sliderValue(0, -2, 2), sliderFraction(1, 2, 2)]).toEqual([-2, 0]);
  expect([
    sliderLabel(3.5, 0.5),
    sliderLabel(3.3),
    sliderLabel(5, 1),
    sliderLabel(-1, 0.01),
    sliderLabel(1, 0.00001),
  ]).toEqual(['3.5', '3.30', '5', '−1.00', '1.0000']);
});

// A scale of 900 counts as 50, so 100 units shrink to 2. A scale of 0 counts as 1, leaving just
// the drag.
test('one pinch scales by at most fifty, and a drag never does', () => {
  const view = { x: [0, 100], y: [0, 100] } as const;
  const moved = { dx: 0, dy: 0, scale: 1, fx: 0, fy: 0 };
  expect(gestureView(view, 100, 100, { ...moved, scale: 900 }).x).toEqual([0, 2]);
  expect(gestureView(view, 100, 100, { ...moved, dx: 10, scale: 0 })).toEqual({ x: [-10, 90], y: [0, 100] });
});
