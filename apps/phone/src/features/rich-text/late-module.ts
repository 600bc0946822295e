import { useSyncExternalStore } from 'react';
import { pageWhole } from '#/platform/page-whole';

/**
 * A hook for a large part of the app that comes when it is first shown: undefined until then, and null when it couldn't be
 * loaded. The next view that asks tries again.
 */
export function lateModule<T>(load: () => Promise<T>): () => T | null | undefined {
  let module: T | null | undefined;
  let isLoading = false;
  const listeners = new Set<() => void>();
  const settle = (result: T | null) => {
    module = result;
    isLoading = false;
    for (const listener of listeners) listener();
  };
  const subscribe = (listener: () => void) => {
    listeners.add(listener);
    if (!module && !isLoading) {
      isLoading = true;
      pageWhole()
        .then(load)
        .then(settle, () => settle(null));
    }
    return () => {
      listeners.delete(listener);
    };
  };
  return () => useSyncExternalStore(subscribe, () => module);
}
