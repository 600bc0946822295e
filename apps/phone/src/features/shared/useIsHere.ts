import { useEffect, useRef } from 'react';

/** Whether the screen is still there, for an answer that may come after it was left. */
export function useIsHere() {
  const isHere = useRef(false);
  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);
  return isHere;
}
