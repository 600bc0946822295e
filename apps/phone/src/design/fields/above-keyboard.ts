// For screens whose lowest part rides on the keyboard: it is lifted, and what stands above it keeps to the room that is left.

import { useAnimatedStyle, useDerivedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardInset } from './keyboard';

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
