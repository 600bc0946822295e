/*
 * Checks that table rows become sentences of their cells, while a pipe inside a quote stays as it
 * is.
 */
import { expect, test } from 'vitest';
import { forTheEar } from './for-the-ear';

test('nobody hears the marks of tables and quotes', () => {
  const text =
    'When to sow:\n\n| Month | Sow |\n| :--- | ---: |\n| April | Beans |\n| May | |\n\n> Good luck | have fun';
  // The empty cell of May leaves no stray comma.
  expect(forTheEar(text)).toBe(
    'When to sow:\n\nMonth, Sow.\n\nApril, Beans.\n\nMay.\n\n\nGood luck | have fun',
  );
});
