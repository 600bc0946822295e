/*
 * The first letter or direction mark decides, past digits and punctuation; with neither,
 * `undefined`.
 */
import { expect, test } from 'vitest';
import { directionOf } from './direction';

test.each([
  ['1. Got it: “שלום”.', 'ltr'],
  ['«اسأل Ruvo»', 'rtl'],
  ['\u200FRuvo (أُزيل)', 'rtl'],
  ['12:30 – 14:00', undefined],
])('%s runs %s', (text, direction) => {
  expect(directionOf(text)).toBe(direction);
});
