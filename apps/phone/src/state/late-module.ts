import { useSyncExternalStore } from 'react';
import { clock } from '#/platform/clock';
import { pageWhole } from '#/platform/page-whole';

const unasked = () => () => {};

const TRIES_AGAIN_AFTER_MS = 3000;

/**
 * A hook for a large part of the app that comes when it is first shown: undefined until then, and null while it can't be
 * loaded, which is tried again as long as somebody waits. Called with false, it doesn't ask for it yet.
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
  const fetch = () => {
    if (module || isLoading || listeners.size === 0) return;
    isLoading = true;
    pageWhole()
      .then(load)
      .then(settle, () => {
        settle(null);
        clock.after(TRIES_AGAIN_AFTER_MS, fetch);
      });
  };
  const subscribe = (listener: () => void) => {
    listeners.add(listener);
    fetch();
    return () => {
      listeners.delete(listener);
    };
  };
  return (wanted = true) => useSyncExternalStore(wanted ? subscribe : unasked, () => module);
}
