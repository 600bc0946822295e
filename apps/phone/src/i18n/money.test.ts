import { expect, test } from 'vitest';
import { money } from './money';

test('an unknown currency is written out', () => {
  expect(money(1234.5, 'EUR')).toMatch(/€/);
  expect(money(1234.5, 'coins')).toBe('1234.50 coins');
});
