/*
 * Runs one text through many kinds of block and compares the whole string; the chart yields
 * nothing yet still adds the final blank.
 */
import { expect, test } from 'vitest';
import { spokenText } from './spoken-text';

test('a text is spoken without its marks, and with all that it says', () => {
  expect(
    spokenText(
      '**Which** is $F = m \\cdot a$?  \nA. `one`\n\n- [Two](https://a.example)\n- Three\n\n> [!TIP] Four\n> and more\n\n| Five | Six |\n|---|---|\n| 7 | 8 |\n\n```chart\n{}\n```',
    ),
  ).toBe('Which is F = m · a? A. one Two Three Four and more Five Six 7 8 ');
});
