/*
 * Checks which limit a payment breaks and what the limits would have to become, with amounts in
 * minor units. A null result means that the payment fits; a null `raiseTo` means that no raise can
 * help.
 */
import { expect, it } from 'vitest';
import { limitState } from './payment-limits';

const CEILING = 100_000_000;

// In "the month", 48,000 used and 5000 more make 53,000, above 50,000, while the purchase itself
// stays below 10,000.
it.each([
  ['fits exactly', 10_000, 'USD', 40_000, null],
  ['one purchase', 15_000, 'usd', 0, { kind: 'per_purchase', raiseTo: [15_000, 50_000] }],
  ['the month', 5000, 'USD', 48_000, { kind: 'monthly', raiseTo: [10_000, 53_000] }],
  ['both', 60_000, 'USD', 0, { kind: 'both', raiseTo: [60_000, 60_000] }],
  ['more than anybody may spend', CEILING + 1, 'USD', 0, { kind: 'both', raiseTo: null }],
  ['limits in another currency', 1, 'EUR', 0, { kind: 'currency', raiseTo: null }],
])('judges %s', (_, amount, currency, used, expected) => {
  const limits = { perMinor: 10_000, monthlyMinor: 50_000, currency: 'USD' };
  const state = limitState(amount, currency, limits, used, CEILING);
  const raised = state?.raiseTo && [state.raiseTo.perPurchaseMinor, state.raiseTo.monthlyMinor];
  expect(state && { kind: state.kind, raiseTo: raised }).toEqual(expected);
});

it('raises limits to what people can read', () => {
  const limits = { perMinor: 1000, monthlyMinor: 1000, currency: 'KWD' };
  // KWD has three decimals, so limits rise in steps of 10: 1234 becomes 1240.
  const raiseTo = { perPurchaseMinor: 1240, monthlyMinor: 1240 };
  expect(limitState(1234, 'KWD', limits, 0, CEILING)).toMatchObject({ raiseTo });
});
