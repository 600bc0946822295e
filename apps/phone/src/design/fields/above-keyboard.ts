// For screens whose lowest part rides on the keyboard: it is lifted, and what stands above it keeps to the room that is left.

import { useState } from 'react';
import { useAnimatedReaction, useAnimatedStyle, useDerivedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { useKeyboardInset, useWindowHeight } from './keyboard';

/** The lowest part stays clear of the screen's edge by itself, and a keyboard covers that room first. */
function useLift() {
  const { bottom } = useSafeAreaInsets();
  const covered = useKeyboardInset();
  return useDerivedValue(() => Math.max(0, covered.value - bottom));
}

export function useLiftedByKeyboard() {
  const lift = useLift();
  return useAnimatedStyle(() => ({ transform: [{ translateY: -lift.value }] }));
}

export function useShrunkByKeyboard() {
  const lift = useLift();
  return useAnimatedStyle(() => ({ paddingBottom: lift.value }));
}

/** Lets the lowest part grow up to a share of what can be seen: the rest belongs to what stands above it. */
export function useLimitedByKeyboard(share: number) {
  const { top, bottom } = useSafeAreaInsets();
  const height = useWindowHeight();
  const lift = useLift();
  return useAnimatedStyle(() => ({ maxHeight: share * (height - top - bottom - lift.value) }));
}

/** With less to be seen, whatever can wait takes the room of what is written, or of what that answers. */
const CROWDED = 480;

/** Whether a keyboard is up and leaves less to be seen than that, in points. */
export function useIsCrowded(points = CROWDED): boolean {
  const [isCrowded, setCrowded] = useState(false);
  const height = useWindowHeight();
  const covered = useKeyboardInset();
  useAnimatedReaction(
    () => covered.value > 0 && height - covered.value < points,
    (now, before) => {
      if (now !== (before ?? false)) scheduleOnRN(setCrowded, now);
    },
  );
  return isCrowded;
}
