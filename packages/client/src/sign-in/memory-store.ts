import type { KeyValueStore } from '../client-options';

/** A store for places where nothing can be kept: it is lost when the process ends. */
export function memoryStore(): KeyValueStore {
  const values = new Map<string, string>();
  return {
    get: async (key) => values.get(key) ?? null,
    set: async (key, value) => void values.set(key, value),
    delete: async (key) => void values.delete(key),
  };
}
