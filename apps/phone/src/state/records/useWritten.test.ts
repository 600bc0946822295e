/*
 * Checks how moveWritten joins texts and empties the key they came from.
 */
import { expect, test } from 'vitest';
import { isWrittenAt, moveWritten, writeAt, writtenAt } from './useWritten';

test('texts that meet under one name both stay', () => {
  writeAt('cars', 'Buy tyres', '');
  writeAt('bikes', 'Oil the chain', '');
  moveWritten('bikes', 'cars');
  expect(writtenAt('cars')).toBe('Buy tyres\n\nOil the chain');
  expect(isWrittenAt('bikes')).toBe(false);

  // Without the early return for equal keys, the text would be joined to itself and then removed.
  moveWritten('cars', 'cars');
  moveWritten('cars', 'garage');
  expect(writtenAt('garage')).toBe('Buy tyres\n\nOil the chain');
});
