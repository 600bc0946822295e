import { createStore } from 'zustand/vanilla';
import { cacheStore } from './local-stores';
import { useSelected } from './useSelected';

/** A small setting of this phone. `parse` reads what is stored, and gives the default for null. */
export function devicePref<T>(key: string, parse: (stored: unknown) => T) {
  const store = createStore(() => ({ value: parse(null) }));
  let touched = false;
  const take = (value: T) => {
    touched = true;
    store.setState({ value });
  };

  return {
    get: () => store.getState().value,
    /** Settles once the stored value has been read. */
    ready: cacheStore.get(key).then((stored) => {
      // A choice made before the stored one arrived is the newer one.
      if (!touched) store.setState({ value: parse(stored) });
    }),
    set(value: T) {
      take(value);
      void cacheStore.set(key, value);
    },
    /** Back to the default, with nothing stored. */
    async reset(): Promise<void> {
      take(parse(null));
      await cacheStore.remove(key);
    },
    subscribe: (listener: () => void) => store.subscribe(listener),
    use: () => useSelected(store, read<T>),
  };
}

const read = <T>({ value }: { value: T }) => value;
