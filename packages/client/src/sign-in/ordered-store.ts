import type { KeyValueStore } from '../client-options';

/** Runs one operation after another, so that a slow write can't bring back what was deleted after it. */
export function inOrder(store: KeyValueStore): KeyValueStore {
  let last: Promise<unknown> = Promise.resolve();
  const next = <T>(run: () => Promise<T>): Promise<T> => {
    const done = last.then(run);
    last = done.catch(() => {});
    return done;
  };
  return {
    get: (key) => next(() => store.get(key)),
    set: (key, value) => next(() => store.set(key, value)),
    delete: (key) => next(() => store.delete(key)),
  };
}
