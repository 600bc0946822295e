import { useRef } from 'react';
import { clock } from '#/platform/clock';

/** In case nobody tells that the finger has left. */
const LONGEST_MS = 3000;

/**
 * For what may close under a finger, as when a hold has been long enough. A phone doesn't tell parts that have gone of the
 * finger's end, and the next press is lost. So they go `afterTouch`.
 */
export function useTouches() {
  const isTouched = useRef(false);
  const waiting = useRef<() => void>(undefined);
  const lift = () => {
    isTouched.current = false;
    waiting.current?.();
    waiting.current = undefined;
  };
  return {
    touches: {
      onTouchStart() {
        isTouched.current = true;
      },
      onTouchEnd: lift,
      onTouchCancel: lift,
    },
    afterTouch(go: () => void) {
      if (!isTouched.current) return go();
      waiting.current = go;
      clock.after(LONGEST_MS, lift);
    },
  };
}
