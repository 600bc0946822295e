import { z } from 'zod';

/** The payments part of the server's public configuration. "fake" is the server's simulated processor. */
export const PaymentsConfig = z.object({
  processor: z.enum(['stripe', 'fake']),
  publishableKey: z.string(),
  testMode: z.boolean().optional(),
});
export type PaymentsConfig = z.infer<typeof PaymentsConfig>;

/** Whether payments move no real money. */
export function paymentsTestMode(config: PaymentsConfig | null | undefined): boolean {
  if (!config) return false;
  return config.testMode ?? (config.processor === 'fake' || config.publishableKey.startsWith('pk_test_'));
}
