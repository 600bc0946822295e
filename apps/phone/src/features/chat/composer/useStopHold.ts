import { useEffect, useRef, useState } from 'react';

const HOLD_MS = 1200;

/** For a moment after each send the button stays one for sending: who presses it twice wants to stop nothing. */
export function useStopHold(): { held: boolean; hold: () => void } {
  const [held, setHeld] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const hold = () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setHeld(false), HOLD_MS);
    setHeld(true);
  };
  return { held, hold };
}
