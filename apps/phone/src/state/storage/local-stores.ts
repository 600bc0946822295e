// What the phone keeps between runs: secrets, and JSON documents that could be loaded again.

import type { KeyValueStore } from '@ruvo/client/client-options';
import { keyValueStore } from '#/platform/key-value-store';
import { secureStore } from '#/platform/secure-store';

/** Unlike the cache, it fails when the phone's storage does. */
export const secretStore: KeyValueStore = secureStore;

/** Begins the keys of the cached turns of each chat. These are deleted when the storage is full. */
export const CHAT_CACHE_PREFIX = 'ostrel.msgs2.';

/** Android can't read much longer texts again, and they would leave no room for others. In characters. */
const CACHED_MAX = 500_000;

/** A cache: what can't be read counts as missing, and what can't be written is not kept. */
export const cacheStore = {
  async get(key: string): Promise<unknown> {
    try {
      return JSON.parse((await keyValueStore.get(key)) || 'null');
    } catch {
      return null;
    }
  },
  /** `shorter` gives what is kept of a value that is too long, if anything. */
  async set(key: string, value: unknown, shorter = (_max: number): unknown => null): Promise<void> {
    const whole = JSON.stringify(value);
    const text = whole.length > CACHED_MAX ? JSON.stringify(shorter(CACHED_MAX)) : whole;
    if (text.length > CACHED_MAX) return cacheStore.remove(key);
    await keyValueStore.set(key, text).catch(() => {});
  },
  async remove(key: string): Promise<void> {
    await keyValueStore.remove(key).catch(() => {});
  },
  /** Fails when the storage does. */
  async clearExcept(stays: (key: string) => boolean): Promise<void> {
    const keys = (await keyValueStore.keys()).filter((key) => !stays(key));
    if (keys.length > 0) await keyValueStore.removeMany(keys);
  },
};
