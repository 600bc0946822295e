import { useEffect, useState } from 'react';

/** Whether something has been so for a while: what passes at once isn't worth showing. */
export function useHeld(flag: boolean, delay: number): boolean {
  const [held, setHeld] = useState(false);
  useEffect(() => {
    if (!flag) return;
    const timer = setTimeout(() => setHeld(true), delay);
    return () => {
      clearTimeout(timer);
      setHeld(false);
    };
  }, [flag, delay]);
  return flag && held;
}
