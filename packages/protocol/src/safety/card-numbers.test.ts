import { expect, it } from 'vitest';
import { holdsCardNumber } from './card-numbers';

it.each([
  ['4111 1111 1111 1111', true],
  ['order-4111-1111-1111-1111', true],
  ['٤١١١ ١١١١ ١١١١ ١١١١', true],
  ['3782 822463 10005', true],
  ['41111111111111111234', true],
  ['INV4111111111111111', false],
  ['4111 1111 1111 1112', false],
  ['41 11 11 11 11 11 11 11', false],
  [`${' '.repeat(1000)}4111111111111111`, false],
])('%j holds a card number: %s', (text, holds) => {
  expect(holdsCardNumber(text)).toBe(holds);
});
