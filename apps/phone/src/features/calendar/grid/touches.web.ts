import { type RefObject, useEffect } from 'react';
import type { View } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';

/** Farther than any finger reaches. */
const ANYWHERE = 10_000;

/**
 * A drag that begins once the finger has rested. In a browser it would also begin with one that goes exactly as far as it
 * may before that.
 */
export const heldDrag = (holdMs: number) =>
  Gesture.Pan().activateAfterLongPress(holdMs).minDistance(ANYWHERE);

let isHeld = false;

/** While something is dragged, the page stands still under the finger. */
export const holdScroll = (held: boolean): void => {
  isHeld = held;
};

/** A browser scrolls unless it is told not to with each move, by a listener that was there when the finger came down. */
export function useHeldScroll(view: RefObject<View | null>): void {
  useEffect(() => {
    const element = view.current as unknown as HTMLElement | null;
    const stay = (event: TouchEvent) => {
      if (isHeld && event.cancelable) event.preventDefault();
    };
    element?.addEventListener('touchmove', stay, { passive: false });
    return () => element?.removeEventListener('touchmove', stay);
  }, [view]);
}

/** A browser follows a tap with a click on whatever lies there by then: that would close the sheet that the tap has opened. */
export function useNoClicks(view: RefObject<View | null>): void {
  useEffect(() => {
    const element = view.current as unknown as HTMLElement | null;
    const stop = (event: TouchEvent) => event.cancelable && event.preventDefault();
    element?.addEventListener('touchend', stop, { passive: false });
    return () => element?.removeEventListener('touchend', stop);
  }, [view]);
}
