// Text by key, kept between runs. Browsers and Android hold some 5 to 6 MB of it; a write that doesn't fit fails.

import AsyncStorage from '@react-native-async-storage/async-storage';

export interface TextStore {
  get(key: string): Promise<string | null>;
  set(key: string, text: string): Promise<void>;
  remove(key: string): Promise<void>;
  keys(): Promise<string[]>;
  removeMany(keys: string[]): Promise<void>;
}

export const keyValueStore: TextStore = {
  get: (key) => AsyncStorage.getItem(key),
  set: (key, text) => AsyncStorage.setItem(key, text),
  remove: (key) => AsyncStorage.removeItem(key),
  keys: async () => [...(await AsyncStorage.getAllKeys())],
  removeMany: (keys) => AsyncStorage.multiRemove(keys),
};
