import { useRef } from 'react';
import type { GestureResponderEvent } from 'react-native';
import type { TargetProps } from './target-props';

/** How far a finger may stray before it has left, in points. */
const STRAY = 20;

function isBeside({ nativeEvent, currentTarget }: GestureResponderEvent): boolean {
  const { offsetWidth, offsetHeight } = currentTarget as unknown as HTMLElement;
  const { locationX: x, locationY: y } = nativeEvent;
  return x < -STRAY || y < -STRAY || x > offsetWidth + STRAY || y > offsetHeight + STRAY;
}

/** In browsers: a press ends when the finger leaves, and begins anew when it comes back, as phones have it. */
export function useLeaving(
  { onPressIn, onPressOut }: Pick<TargetProps, 'onPressIn' | 'onPressOut'>,
  mayStray = false,
) {
  const hasLeft = useRef(false);
  return {
    onPressIn() {
      hasLeft.current = false;
      onPressIn?.();
    },
    onPressMove(event: GestureResponderEvent) {
      if (mayStray || isBeside(event) === hasLeft.current) return;
      hasLeft.current = !hasLeft.current;
      if (hasLeft.current) onPressOut?.();
      else onPressIn?.();
    },
    // Another window won't tell when the key is let go.
    onBlur: onPressOut,
  };
}
