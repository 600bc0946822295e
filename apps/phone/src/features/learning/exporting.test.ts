/*
 * Checks that exportName swaps out unsafe marks, cuts long names at 60 characters and falls back
 * to 'grades' when empty.
 */
import { expect, test } from 'vitest';
import { exportName } from './exporting';

test('a file is named for what it holds, and stays in its folder', () => {
  const names = ['Algebra/Unit: 2 #a', 'é'.repeat(5), 'x'.repeat(80), '', '../..'];
  expect(names.map((name) => exportName(name, 'csv'))).toEqual([
    'Algebra_Unit_ 2 _a.csv',
    '_.csv',
    `${'x'.repeat(60)}.csv`,
    'grades.csv',
    '.._...csv',
  ]);
});
