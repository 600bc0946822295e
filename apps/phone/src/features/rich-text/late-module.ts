import { useSyncExternalStore } from 'react';
import { pageWhole } from '#/platform/page-whole';

const unasked = () => () => {};

/**
 * A hook for a large part of the app that comes when it is first shown: undefined until then, and null when it couldn't be
 * loaded. The next view that asks tries again. Called with false, it doesn't ask for it yet.
 */
export function lateModule<T>(load: () => Promise<T>): (wanted?: boolean) => T | null | undefined {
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
  return (wanted = true) => useSyncExternalStore(wanted ? subscribe : unasked, () => module);
}
