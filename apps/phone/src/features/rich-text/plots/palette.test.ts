/*
 * Checks the palette in both schemes, and which colour `plotColor` picks.
 */
import { afterEach, expect, test } from 'vitest';
import { applyScheme } from '#/design/theme';
import { PALETTE_SIZE, plotColor } from './palette';

afterEach(() => applyScheme(false));

/**
 * Expects "#rrggbb": "#ff8000" gives 255, 128 and 0.
 */
const parts = (color: string) =>
  [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16)) as [number, number, number];

test.each([false, true])('neighbouring colours can be told apart, dark: %s', (isDark) => {
  applyScheme(isDark);
  // The last round compares the fifth colour with the first, because the index wraps.
  for (let index = 0; index < PALETTE_SIZE; index++) {
    const [one, next] = [parts(plotColor(index)), parts(plotColor(index + 1))];
    expect(Math.hypot(...one.map((part, i) => part - next[i]!))).toBeGreaterThan(80);
  }
  expect(plotColor(1, 'teal')).toBe('teal');
  // An unknown name falls back to the palette, where index 5 wraps to 0.
  expect(plotColor(PALETTE_SIZE, 'no colour')).toBe(plotColor(0));
});
