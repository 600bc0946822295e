// Secrets that the phone gives out only for its owner's finger or face. They never leave it, and end with its passcode.

import {
  canUseBiometricAuthentication,
  deleteItemAsync,
  getItemAsync,
  isAvailableAsync,
  setItemAsync,
  WHEN_PASSCODE_SET_THIS_DEVICE_ONLY,
} from 'expo-secure-store';
import { recognizeOwner } from './biometrics';

const lockedBy = (authenticationPrompt: string) => ({
  authenticationPrompt,
  requireAuthentication: true,
  keychainAccessible: WHEN_PASSCODE_SET_THIS_DEVICE_ONLY,
});

export const biometricVault = {
  available: async () => (await isAvailableAsync()) && canUseBiometricAuthentication(),

  get: (key: string, prompt: string) => getItemAsync(key, lockedBy(prompt)),

  async set(key: string, text: string, prompt: string) {
    await deleteItemAsync(key);
    // iOS asks only when it overwrites something, Android always.
    if (process.env.EXPO_OS === 'ios') {
      const answer = await recognizeOwner(prompt, 'Cancel', false);
      if (answer !== 'recognized') throw new Error(answer);
    }
    await setItemAsync(key, text, lockedBy(prompt));
  },

  delete: (key: string) => deleteItemAsync(key),
};
