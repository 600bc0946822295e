// What a screen says couldn't be loaded is also tried again by itself, as soon as that may work.

import { useEffect, useEffectEvent } from 'react';

const retries = new Set<() => void>();

/** Loads again whatever couldn't be loaded. */
export function retryAll() {
  for (const retry of [...retries]) retry();
}

/** `retry` loads what is missing; `isMissing` tells whether anything is. */
export function useRetries(retry: () => void, isMissing = true) {
  const again = useEffectEvent(retry);
  useEffect(() => {
    if (!isMissing) return;
    const one = () => again();
    retries.add(one);
    return () => void retries.delete(one);
  }, [isMissing]);
}
