import { useMemo, useSyncExternalStore } from 'react';
import { shallow } from 'zustand/vanilla/shallow';

interface Readable<State> {
  getState: () => State;
  subscribe: (listener: () => void) => () => void;
}

/**
 * What `select` returns for the store's state; the screen redraws when that changes. A selector may build a new list each
 * time: one with the same members as before counts as unchanged.
 */
export function useSelected<State, T>(store: Readable<State>, select: (state: State) => T): T {
  const read = useMemo(() => selecting(store.getState, select), [store, select]);
  return useSyncExternalStore(store.subscribe, read, read);
}

/** A reader for `select` that runs it only for a new state, and returns the old value while the new one equals it. */
export function selecting<State, T>(getState: () => State, select: (state: State) => T): () => T {
  let last: { state: State; value: T } | undefined;
  return () => {
    const state = getState();
    if (last?.state !== state) {
      const value = select(state);
      last = { state, value: last && shallow(last.value, value) ? last.value : value };
    }
    return last.value;
  };
}
