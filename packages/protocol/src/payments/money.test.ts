/*
 * Pins how amounts turn into minor units and back, with currencies of zero, two and three
 * decimals. Exact reading throws where limits round down, and the tests hold the two apart.
 */
import { expect, it } from 'vitest';
import { formatMoney, fromMinor, limitMinor, toMinor } from './money';

// A number expected means success, a text the error. 0.1 + 0.2 is really 0.30000000000000004, so
// it is refused, while the end zeros of "100.000" don't count, even for JPY.
it.each([
  ['12.50', 'usd', 1250],
  [' 7 ', 'KWD', 7000],
  ['100.000', 'JPY', 100],
  [0.29, 'USD', 29],
  [999_999_999_999, 'TND', 999_999_999_999_000],
  ['1.5', 'JPY', 'JPY allows at most 0 decimals'],
  [12.345, 'usd', 'USD allows at most 2 decimals'],
  [0.1 + 0.2, 'USD', 'USD allows at most 2 decimals'],
  [1e-7, 'USD', 'USD allows at most 2 decimals'],
  [-5, 'USD', 'Invalid amount: -5'],
  [1e21, 'USD', 'Invalid amount: 1e+21'],
  [Number.NaN, 'USD', 'Invalid amount: NaN'],
  ['1,000', 'USD', 'Invalid amount: 1,000'],
  ['1000000000000', 'USD', 'Invalid amount: 1000000000000'],
  ['12.', 'USD', 'Invalid amount: 12.'],
  ['.5', 'USD', 'Invalid amount: .5'],
])('reads %j %s as %j', (amount, currency, minor) => {
  if (typeof minor === 'number') expect(toMinor(amount, currency)).toBe(minor);
  else expect(() => toMinor(amount, currency)).toThrow(minor);
});

it('reads a limit that the currency can’t express', () => {
  expect(limitMinor(99.999, 'USD')).toBe(9999);
  expect(limitMinor(0.1 + 0.2, 'USD')).toBe(30);
  expect([-1, Number.NaN, Number.POSITIVE_INFINITY].map((limit) => limitMinor(limit, 'USD'))).toEqual([
    0, 0, 0,
  ]);
});

// Intl throws for "ZZ", which isn't three letters, so the code is written after the amount.
it.each([
  [5, 'USD', '0.05', '$0.05'],
  [-150, 'usd', '-1.50', '$1.50'],
  [1234, 'KWD', '1.234', '1.234'],
  [500, 'JPY', '500', '500'],
  [100, 'ZZ', '1.00', '1.00 ZZ'],
])('writes %i %s', (minor, currency, plain, money) => {
  expect(fromMinor(minor, currency)).toBe(plain);
  expect(formatMoney(minor, currency)).toContain(money);
});
