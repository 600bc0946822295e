// What cards are doing right now. A card that is scrolled away and comes back finds it under way, and begins it no second time.

import { useCallback } from 'react';
import { createStore } from 'zustand/vanilla';
import { accountSignal } from '#/state/account/account-signal';
import { useSelected } from '#/state/useSelected';

const places = createStore<readonly string[]>(() => []);

export const useCardWork = (place: string): boolean =>
  useSelected(
    places,
    useCallback((places: readonly string[]) => places.includes(place), [place]),
  );

/** Does one thing at a time for each card. */
export async function workFor(place: string, work: () => Promise<unknown>): Promise<void> {
  if (places.getState().includes(place)) return;
  const account = accountSignal();
  places.setState((others) => [...others, place], true);
  await work();
  if (!account.aborted) places.setState((all) => all.filter((other) => other !== place), true);
}

/** The account has ended. */
export const forgetCardWork = () => places.setState([], true);
