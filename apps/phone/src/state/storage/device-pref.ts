import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { cacheStore } from './local-stores';

/** A small setting of this phone. `parse` reads what is stored, and gives the default for null. */
export function devicePref<T>(key: string, parse: (stored: unknown) => T) {
  const store = createStore(() => parse(null));
  let isChosen = false;
  const choose = (value: T) => {
    isChosen = true;
    store.setState(value, true);
  };

  return {
    get: store.getState,
    /** Settles once the stored value has been read. */
    ready: cacheStore.get(key).then((stored) => {
      // A choice made before the stored one arrived is the newer one.
      if (!isChosen) store.setState(parse(stored), true);
    }),
    set(value: T) {
      choose(value);
      void cacheStore.set(key, value);
    },
    /** Back to the default, with nothing stored. */
    async reset(): Promise<void> {
      choose(parse(null));
      await cacheStore.remove(key);
    },
    subscribe: (listener: () => void) => store.subscribe(listener),
    use: () => useStore(store),
  };
}
