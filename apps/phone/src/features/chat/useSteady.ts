import { useCallback, useLayoutEffect, useRef } from 'react';

/** A function that always stays the same, and does what the last one that it was given does. */
export function useSteady<Args extends unknown[], Result>(act: (...args: Args) => Result) {
  const latest = useRef(act);
  useLayoutEffect(() => {
    latest.current = act;
  });
  return useCallback((...args: Args) => latest.current(...args), []);
}
