/*
 * Checks tinting, blending and contrast, including colours that tinting must leave alone.
 */
import { expect, test } from 'vitest';
import { contrast, over, tint } from './color';

// 0.15 * 255 is 38.25, rounded to 38, which is 26 in hex.
test.each([
  ['#5B4FF5', 0.1, '#5B4FF51a'],
  ['#5b4ff5', 0.15, '#5b4ff526'],
  ['#0B0B10', 0, '#0B0B1000'],
  ['#abc', 0.5, '#abc'],
  ['#5B4FF51a', 0.5, '#5B4FF51a'],
  ['rgba(11,11,16,0.28)', 0.5, 'rgba(11,11,16,0.28)'],
])('%s at %d is %s', (color, alpha, tinted) => {
  expect(tint(color, alpha)).toBe(tinted);
});

test('colours are laid over each other and compared as the eye sees them', () => {
  // Half of 255 is 127.5, rounded up to 128, hex 80.
  expect(over('#000000', '#FFFFFF', 0.5)).toBe('#808080');
  expect(contrast('#FFFFFF', '#000000')).toBeCloseTo(21);
  expect(contrast('#000000', '#FFFFFF')).toBeCloseTo(21);
});
