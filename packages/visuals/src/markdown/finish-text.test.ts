/*
 * Checks finishText against a table of texts cut off midway, each beside what should be shown
 * until more arrives: marks closed, halves dropped, or the text left alone.
 */
import { expect, test } from 'vitest';
import { finishText } from './finish-text';

// Rows that come back unchanged guard against closing too much. In the second row "**" and then
// "*" are open, so the trailing blank goes and they close in reverse, as "***".
test.each([
  ['Some **bold wor', 'Some **bold wor**'],
  ['Some **bold *both ', 'Some **bold *both***'],
  ['A ***bold and slanted*** wor', 'A ***bold and slanted*** wor'],
  ['**Bold *both*** and *one **two*** wor', '**Bold *both*** and *one **two*** wor'],
  ['A ***bo', 'A ***bo***'],
  ['Some **', 'Some '],
  ['Some **bold** and `co', 'Some **bold** and `co`'],
  ['Some `a * b` and snake_case', 'Some `a * b` and snake_case'],
  ['See [it](a.org/b_(c)', 'See '],
  ['See [it](a.org/b_(c))', 'See [it](a.org/b_(c))'],
  ['Here:\nMED', 'Here:'],
  ['Here:\nMEDIA: /home/a b.p', 'Here:'],
  ['Here:\nMEDIA: is a word', 'Here:\nMEDIA: is a word'],
  ['2 * 3', '2 * 3'],
  ['About ~', 'About '],
  ['It is ~20 min and 5*3', 'It is ~20 min and 5*3'],
  ['It is 3*(4', 'It is 3*(4'],
  ['H<su', 'H'],
  ['It is ~~old~', 'It is ~~old~~'],
  ['An open ** here\n\nends', 'An open ** here\n\nends'],
  ['Steps:\n-', 'Steps:'],
  ['Steps:\n\n1.', 'Steps:\n'],
  ['- **One**\n  - ', '- **One**'],
  ['Months:\n| Month | S', 'Months:'],
  ['| Month | Sow |\n| --', ''],
  ['| Month | Sow |\n| --- | --- |\n| Ap', '| Month | Sow |\n| --- | --- |\n| Ap'],
])('%j goes on as %j', (text, finished) => {
  // Compares exactly, so blanks and line breaks left at the end count.
  expect(finishText(text)).toBe(finished);
});
