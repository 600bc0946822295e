import { useEffect, useState } from 'react';

const HOLD_MS = 1200;

/**
 * For a moment after each send the button stays one for sending: who presses it twice wants to stop nothing. It may begin so, where
 * something was sent right before.
 */
export function useStopHold(heldAtFirst = false): { held: boolean; hold: () => void } {
  /** Each send counts anew. */
  const [holds, setHolds] = useState(heldAtFirst ? 1 : 0);
  useEffect(() => {
    if (holds === 0) return;
    const timer = setTimeout(() => setHolds(0), HOLD_MS);
    return () => clearTimeout(timer);
  }, [holds]);
  return { held: holds > 0, hold: () => setHolds((count) => count + 1) };
}
