/*
 * Checks that a failed read of the device key isn't remembered: one call passes on the store's
 * error, the next succeeds.
 */
import './testing/mock-phone';
import { expect, test, vi } from 'vitest';
import { deviceKey } from './ostrel';
import { secureStore } from './testing/phone';

test('a device key that could not be read once is read again', async () => {
  vi.spyOn(secureStore, 'get').mockRejectedValueOnce(new Error('locked'));
  await expect(deviceKey()).rejects.toThrow('locked');
  await expect(deviceKey()).resolves.toHaveProperty('publicKey');
});
