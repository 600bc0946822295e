import type { PropsWithChildren } from 'react';
import { KeyboardProvider } from 'react-native-keyboard-controller';

/** Lets everything within follow the on-screen keyboard, frame by frame. */
export const KeyboardRoot = ({ children }: PropsWithChildren) => (
  <KeyboardProvider statusBarTranslucent navigationBarTranslucent>
    {children}
  </KeyboardProvider>
);
