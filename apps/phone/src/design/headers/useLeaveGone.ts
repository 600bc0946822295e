import type { Href } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clock } from '#/platform/clock';
import { goBack } from './go-back';

/**
 * Leaves a screen when what it shows is gone. Who is on another one by then stays there: this one goes when they come back to
 * it. `onLeave` may tell them why.
 */
export function useLeaveGone(isGone: boolean, fallback: Href, onLeave?: () => void) {
  const inFront = useScreenFocused();
  const leave = useEffectEvent(() => {
    goBack(fallback);
    onLeave?.();
  });
  useEffect(() => {
    // A browser that is just coming back to it would lose its way.
    if (isGone && inFront) return clock.after(0, leave);
  }, [isGone, inFront]);
}
