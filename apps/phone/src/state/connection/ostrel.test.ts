/*
 * Makes the first read of the secret store fail, and checks that `deviceKey` forgets the failed
 * promise instead of handing it out again.
 */
import '#/state/testing/mock-phone';
import { expect, test, vi } from 'vitest';
import { secureStore } from '#/state/testing/phone';
import { deviceKey } from './ostrel';

test('a device key that could not be read once is read again', async () => {
  vi.spyOn(secureStore, 'get').mockRejectedValueOnce(new Error('locked'));
  await expect(deviceKey()).rejects.toThrow('locked');
  await expect(deviceKey()).resolves.toHaveProperty('publicKey');
});
