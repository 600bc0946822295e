import { useEffect, useEffectEvent, useRef } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';

/** Runs each time the screen comes to the front again. */
export function useReturn(run: () => void) {
  const isInFront = useScreenFocused();
  const returned = useEffectEvent(run);
  const hasLeft = useRef(false);
  useEffect(() => {
    if (isInFront && hasLeft.current) returned();
    hasLeft.current = !isInFront;
  }, [isInFront]);
}
