/*
 * Checks the direction of a whole file and of single lines in it.
 */
import { expect, test } from 'vitest';
import { linesWay, lineWay } from './lines-way';

test('lines run as most of their file does, and only foreign words in a text turn round', () => {
  expect(linesWay(['{', '  "save": "احفظ التغييرات",', '  "stop": "توقف عن الكتابة",', null])).toBe('ltr');
  expect(lineWay('// احفظ', 'ltr')).toBe('ltr');
  expect(linesWay(['- جواز السفر', '- Earplugs', '- كتاب'])).toBe('rtl');
  // A time and an empty line have no direction, so they follow the file.
  expect(['- Earplugs', '22:45', ''].map((line) => lineWay(line, 'rtl'))).toEqual(['ltr', 'rtl', 'rtl']);
});
