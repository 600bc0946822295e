/*
 * Checks that ending one hold twice doesn't end another that is still open.
 */
import { expect, test } from 'vitest';
import { beginBusy, isBusy } from './busy';

test('busy until every hold has ended, each once', () => {
  const [first, second] = [beginBusy(), beginBusy()];
  first();
  first();
  expect(isBusy()).toBe(true);
  second();
  expect(isBusy()).toBe(false);
});
