// What the phone keeps for the app from one start to the next.
import type { Kept } from '../messages';
import { askForFinger } from './alerts';
import { setTimeout } from './timers';

/** Android reads its database through a window of this size: a longer text can be stored, and never read again. */
const ROW_MAX = 2 * 1024 * 1024;
const DATABASE_MAX = 6 * 1024 * 1024;

function bytesIn(text: string): number {
  let bytes = 0;
  for (let at = 0; at < text.length; at++) {
    const code = text.charCodeAt(at);
    // Half of a character beyond the first 65,536 takes two of its four bytes.
    const isHalf = code >= 0xd800 && code < 0xe000;
    bytes += code < 0x80 ? 1 : code < 0x800 || isHalf ? 2 : 3;
  }
  return bytes;
}

type Answer<T> = (errors: { message: string }[] | null, value?: T) => void;

/** Texts by key, as the storage module keeps them in a database. */
export function asyncStorage(items: Map<string, string>) {
  const sizes = new Map([...items].map(([key, text]) => [key, bytesIn(text)]));
  const keep = (key: string, text: string) => {
    items.set(key, text);
    sizes.set(key, bytesIn(text));
  };
  const drop = (key: string) => {
    items.delete(key);
    sizes.delete(key);
  };
  const isFull = () => [...sizes.values()].reduce((sum, size) => sum + size, 0) > DATABASE_MAX;
  const answer = <T>(done: Answer<T>, error: string | null, value?: T) =>
    setTimeout(() => done(error === null ? null : [{ message: error }], value), 0);

  return {
    multiGet(keys: string[], done: Answer<[string, string | null][]>) {
      if (keys.some((key) => (sizes.get(key) ?? 0) > ROW_MAX))
        return answer(done, 'Row too big to fit into CursorWindow requiredPos=0, totalPos=1');
      answer(
        done,
        null,
        keys.map((key) => [key, items.get(key) ?? null]),
      );
    },
    /** Stores all of them or none. */
    multiSet(pairs: [string, string][], done: Answer<void>) {
      const before = pairs.map(([key]) => [key, items.get(key)] as const);
      for (const [key, text] of pairs) keep(key, text);
      if (!isFull()) return answer(done, null);
      for (const [key, text] of before) text === undefined ? drop(key) : keep(key, text);
      answer(done, 'database or disk is full (code 13 SQLITE_FULL)');
    },
    multiRemove(keys: string[], done: Answer<void>) {
      for (const key of keys) drop(key);
      answer(done, null);
    },
    getAllKeys: (done: Answer<string[]>) => answer(done, null, [...items.keys()]),
    clear(done: Answer<void>) {
      for (const key of [...items.keys()]) drop(key);
      answer(done, null);
    },
  };
}

/** When a secret can be read. Only iPhones mind. */
const ACCESS = [
  'AFTER_FIRST_UNLOCK',
  'AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY',
  'ALWAYS',
  'ALWAYS_THIS_DEVICE_ONLY',
  'WHEN_PASSCODE_SET_THIS_DEVICE_ONLY',
  'WHEN_UNLOCKED',
  'WHEN_UNLOCKED_THIS_DEVICE_ONLY',
];

interface Lock {
  requireAuthentication?: boolean;
  authenticationPrompt?: string;
}

/** Secrets by key, in the phone's keychain. Some open only for the owner's finger. */
export function secureStore(secrets: Map<string, string>) {
  const get = (key: string) => secrets.get(key) ?? null;
  const set = (value: string, key: string) => void secrets.set(key, value);
  const unlock = async ({ requireAuthentication, authenticationPrompt = '' }: Lock) => {
    if (requireAuthentication) await askForFinger(authenticationPrompt);
  };
  return {
    ...Object.fromEntries(ACCESS.map((name) => [name, name])),
    getValueWithKeySync: get,
    async getValueWithKeyAsync(key: string, lock: Lock) {
      if (secrets.has(key)) await unlock(lock);
      return get(key);
    },
    setValueWithKeySync: set,
    async setValueWithKeyAsync(value: string, key: string, lock: Lock) {
      await unlock(lock);
      set(value, key);
    },
    deleteValueWithKeyAsync: async (key: string) => void secrets.delete(key),
    canUseBiometricAuthentication: () => true,
  };
}

export const storageOf = (kept?: Kept) => ({
  items: new Map(kept?.items),
  secrets: new Map(kept?.secrets),
});
export type Storage = ReturnType<typeof storageOf>;
