import { type RefObject, useEffect } from 'react';
import type { View } from 'react-native';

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
