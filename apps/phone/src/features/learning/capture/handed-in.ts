import { useEffect, useEffectEvent } from 'react';
import { createStore } from 'zustand/vanilla';

const times = createStore(() => ({ count: 0 }));

/** Homework has arrived at its teacher. */
export const noteHandedIn = () => times.setState(({ count }) => ({ count: count + 1 }));

/** Pages may still be on their way when their screen is left: whoever shows the assignment then hears of their arrival. */
export function useHandedIn(run: () => void) {
  const arrived = useEffectEvent(run);
  useEffect(() => times.subscribe(() => arrived()), []);
}
