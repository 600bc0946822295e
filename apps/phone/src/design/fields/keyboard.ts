import { Keyboard, TextInput, useWindowDimensions } from 'react-native';
import { KeyboardEvents, useReanimatedKeyboardAnimation } from 'react-native-keyboard-controller';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';

export const keyboard = {
  isVisible: () => Keyboard.isVisible(),
  dismiss: () => Keyboard.dismiss(),
  onWillHide: (listener: () => void) => {
    // React Native's own event of this name never comes on Android.
    const subscription = KeyboardEvents.addListener('keyboardWillHide', listener);
    return () => subscription.remove();
  },
  onShown: (listener: () => void) => {
    const subscription = KeyboardEvents.addListener('keyboardDidShow', listener);
    return () => subscription.remove();
  },
};

/** The field in which somebody writes. */
export const focusedField = () => TextInput.State.currentlyFocusedInput();

/** Whether people type on the screen here, and the keyboard covers a part of it. */
export const typesOnScreen = () => true;

/** How much of the window the keyboard covers, frame by frame. */
export function useKeyboardInset(): SharedValue<number> {
  const { height } = useReanimatedKeyboardAnimation();
  return useDerivedValue(() => Math.max(0, -height.value));
}

/** The height of the window, a keyboard's part included. */
export const useWindowHeight = () => useWindowDimensions().height;
