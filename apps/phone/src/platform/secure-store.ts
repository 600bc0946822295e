import type { KeyValueStore } from '@ruvo/client/client-options';
import {
  AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
  deleteItemAsync,
  getItemAsync,
  setItemAsync,
} from 'expo-secure-store';

// Readable while the phone is locked, for work in the background, and never carried to another device by a backup.
const OPTIONS = { keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

export const secureStore: KeyValueStore = {
  get: (key) => getItemAsync(key, OPTIONS),
  set: (key, value) => setItemAsync(key, value, OPTIONS),
  delete: (key) => deleteItemAsync(key, OPTIONS),
};
