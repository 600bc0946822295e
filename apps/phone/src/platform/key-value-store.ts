// Text by key, kept between runs. Browsers and Android hold some 5 to 6 MB of it; a write that doesn't fit fails.

import AsyncStorage from '@react-native-async-storage/async-storage';

export interface TextStore {
  get(key: string): Promise<string | null>;
  set(key: string, text: string): Promise<void>;
  remove(key: string): Promise<void>;
  keys(): Promise<string[]>;
  removeMany(keys: string[]): Promise<void>;
}

/** What Android says of a text of more than 2 MB: it takes one, and can never read it again. */
const isTooLong = (error: unknown) => /CursorWindow/.test(String(error));

export const keyValueStore: TextStore = {
  async get(key) {
    try {
      return await AsyncStorage.getItem(key);
    } catch (error) {
      // It counts as missing, or nothing new could ever take its place.
      if (isTooLong(error)) return null;
      throw error;
    }
  },
  set: (key, text) => AsyncStorage.setItem(key, text),
  remove: (key) => AsyncStorage.removeItem(key),
  keys: async () => [...(await AsyncStorage.getAllKeys())],
  removeMany: (keys) => AsyncStorage.multiRemove(keys),
};
