import { expect, it } from 'vitest';
import { paymentsTestMode } from '../payments/payments-config';
import { isModelTier, MODEL_TIER_MODELS, modelTiersEnv } from './model-tiers';

it('writes tiers first, then other keys, and leaves out what has no model', () => {
  expect(modelTiersEnv(MODEL_TIER_MODELS)).toBe('smart=gemini-4-neon-high,fast=gemini-3.8-flash');
  expect(modelTiersEnv({ vision: 'v', fast: 'f', smart: '', other: undefined })).toBe('fast=f,vision=v');
  expect(['fast', 'Smart', 'default', undefined].map(isModelTier)).toEqual([true, false, false, false]);
});

it.each([
  [null, false],
  [{ processor: 'fake', publishableKey: '', testMode: false }, false],
  [{ processor: 'fake', publishableKey: '' }, true],
  [{ processor: 'stripe', publishableKey: 'pk_test_1' }, true],
  [{ processor: 'stripe', publishableKey: 'pk_live_1' }, false],
] as const)('payments of %o move no money: %s', (config, test) => {
  expect(paymentsTestMode(config)).toBe(test);
});
