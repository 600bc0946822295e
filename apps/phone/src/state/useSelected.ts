import { useMemo, useSyncExternalStore } from 'react';
import type { StoreApi } from 'zustand/vanilla';
import { shallow } from 'zustand/vanilla/shallow';

/**
 * Ties a screen to what it selects of a store. Selectors may build new lists: they run once per state, and a list
 * with the same members as before counts as no news.
 */
export function useSelected<State, T>(
  store: Pick<StoreApi<State>, 'getState' | 'subscribe'>,
  select: (state: State) => T,
): T {
  const read = useMemo(() => selecting(store.getState, select), [store, select]);
  return useSyncExternalStore(store.subscribe, read, read);
}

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
