import type { PropsWithChildren, Ref } from 'react';
import type { Insets, PressableProps, Role, View } from 'react-native';
import type { Words } from '#/design/text/verbatim';

interface TargetAction {
  name: string;
  label: Words;
  run: () => void;
}

export interface TargetProps extends PropsWithChildren {
  onPress?: () => void;
  onLongPress?: () => void;
  /** Milliseconds. */
  delayLongPress?: number;
  /** Runs in place of `onPress` when a phone's screen reader activates it: the same action without a haptic tick. */
  onActivate?: () => void;
  onPressIn?: () => void;
  onPressOut?: () => void;
  /** Only lifting the finger ends the press: who holds it for long may stray. */
  mayStray?: boolean;
  role?: Role;
  label?: Words;
  hint?: Words;
  /** How it is, beside what it is. */
  value?: Words;
  /** What a phone's screen reader can do with it besides pressing. */
  actions?: readonly TargetAction[];
  disabled?: boolean;
  /** What is missing before it can do anything. It counts as disabled then, and a press says this. */
  lack?: Words | null;
  selected?: boolean;
  checked?: boolean;
  expanded?: boolean;
  busy?: boolean;
  hitSlop?: number | Insets;
  style?: PressableProps['style'];
  /** -1 makes the Tab key skip it. */
  tabIndex?: 0 | -1;
  /** By which other elements of a browser's page name it. */
  id?: string;
  testID?: string;
  ref?: Ref<View>;
}
