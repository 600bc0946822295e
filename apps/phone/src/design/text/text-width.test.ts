/*
 * Holds the estimated widths against measured ones, then tests the line and word decisions that
 * rest on them.
 */
import { expect, test } from 'vitest';
import { fitsLines, textWidth } from './text-width';
import { wordWidth } from './useWordWidth';
import { verbatim } from './verbatim';

// What browsers measure in medium Noto Sans, at 13 points.
test.each([
  ['Понедельник', 86.6],
  ['Воскресенье', 81.7],
  ['Переименовать', 102.4],
  ['Settimana', 62],
])('knows how wide %s is', (word, measured) => {
  // One decimal place lets the estimate stray by less than 5%.
  expect(textWidth(word, 13) / measured).toBeCloseTo(1, 1);
});

test.each([
  ['Keep editing', true],
  ['Alles ongedaan maken', false],
  ['Проигнорировать', false],
  ['変更を取り消す', true],
])('tells whether two lines of a button are enough for %s', (title, fits) => {
  // "Alles ongedaan" comes to about 112 and "ongedaan maken" to 124, both over 102, so that title
  // takes three lines.
  expect(fitsLines(title, 15, 102, 2)).toBe(fits);
});

test('gives a word its room, and lets a text without blanks go on below', () => {
  // What browsers measure in bold.
  expect(wordWidth(verbatim('알림 재연결'), 15)).toBeGreaterThan(42);
  // Capped at six times the font size: 6 × 15.
  expect(wordWidth(verbatim('เปลี่ยนชื่อการสนทนาทั้งหมด'), 15)).toBe(90);
  expect(wordWidth(verbatim('通知の音を鳴らさない時間'), 15)).toBe(90);
  expect(wordWidth(verbatim('開始'), 15)).toBeLessThan(40);
});
