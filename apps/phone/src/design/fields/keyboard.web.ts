// A browser doesn't report its on-screen keyboard, only how much of the page stays visible.
import { useEffect } from 'react';
import { type TextInput, useWindowDimensions } from 'react-native';
import { type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { DURATION, easeOut } from '#/design/motion/motion';
import { overlapOf } from './keyboard-rules';

function coveredHeight() {
  const visible = window.visualViewport;
  if (!visible) return 0;
  // Pinching makes the visible part smaller too; the scale takes that out.
  const visibleHeight = visible.height * visible.scale;
  return overlapOf(
    { height: window.innerHeight - visibleHeight, top: visible.offsetTop + visibleHeight },
    window.innerHeight,
  );
}

export const keyboard = {
  isVisible: () => coveredHeight() > 0,
  dismiss: () => {
    const holder = document.activeElement;
    // Whoever listens to the page goes on from the button that they have pressed.
    if (holder instanceof HTMLInputElement || holder instanceof HTMLTextAreaElement) holder.blur();
  },
  onWillHide: (_listener: () => void) => () => {},
  onShown: (_listener: () => void) => () => {},
};

/** Browsers look after it by themselves. */
export const focusedField = (): TextInput | null => null;

/** Whether people type on the screen here, and the keyboard covers a part of it. */
export const typesOnScreen = () => matchMedia('(pointer: coarse)').matches;

/** How much of the window the keyboard covers. */
export function useKeyboardInset(): SharedValue<number> {
  const inset = useSharedValue(coveredHeight());
  useEffect(() => {
    const follow = () => {
      inset.value = withTiming(coveredHeight(), { duration: DURATION.base, easing: easeOut });
    };
    const visible = window.visualViewport;
    visible?.addEventListener('resize', follow);
    visible?.addEventListener('scroll', follow);
    return () => {
      visible?.removeEventListener('resize', follow);
      visible?.removeEventListener('scroll', follow);
    };
  }, [inset]);
  return inset;
}

/** The height of the window, a keyboard's part included. */
export function useWindowHeight(): number {
  // Tells of a new size, but leaves out what a keyboard covers.
  useWindowDimensions();
  return window.innerHeight;
}
