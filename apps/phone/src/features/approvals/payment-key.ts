/*
 * Wires the payment key logic to the phone's vault, secret store and random source, and to the
 * server connection, as one shared instance.
 */
import { biometricVault } from '#/platform/biometric-vault';
import { noBiometrics } from '#/platform/biometrics';
import { randomBytes } from '#/platform/random';
import { ostrel } from '#/state/connection/ostrel';
import { secretStore } from '#/state/storage/local-stores';
import { createPaymentKeys } from './payment-keys';

/** The phone's one key for approvals that must be its owner's. */
export const paymentKey = createPaymentKeys({
  vault: biometricVault,
  meta: secretStore,
  random: randomBytes,
  // Both functions consult ostrel when called, so a key is compared with the current sign-in.
  register: (publicKey) => ostrel.registerPaymentKey(publicKey),
  deviceId: () => ostrel.deviceId,
  noVault: noBiometrics,
});
