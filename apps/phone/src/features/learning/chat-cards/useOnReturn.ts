/*
 * Runs a callback when a screen comes to the front after having been away, but not when it is
 * mounted in front.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';

/** Each time somebody comes back to the screen. */
export function useOnReturn(run: () => unknown) {
  const inFront = useScreenFocused();
  const wasAway = useRef(false);
  // Calls the newest run without making it a dependency, so a new function on each render doesn't
  // restart the effect.
  const back = useEffectEvent(run);
  useEffect(() => {
    if (inFront && wasAway.current) back();
    // Written after the test above, which has to see the state from before this change of focus.
    wasAway.current = !inFront;
  }, [inFront]);
}
