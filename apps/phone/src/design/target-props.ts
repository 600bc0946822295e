import type { PropsWithChildren, Ref } from 'react';
import type { Insets, PressableProps, Role, View } from 'react-native';
import type { Words } from './verbatim';

export interface TargetProps extends PropsWithChildren {
  onPress?: () => void;
  onLongPress?: () => void;
  /** What a screen reader's own "activate" calls: the press without what only a finger needs. */
  onActivate?: () => void;
  onPressIn?: () => void;
  onPressOut?: () => void;
  role?: Role;
  label?: Words;
  hint?: Words;
  disabled?: boolean;
  selected?: boolean;
  checked?: boolean;
  expanded?: boolean;
  busy?: boolean;
  hitSlop?: number | Insets;
  style?: PressableProps['style'];
  /** -1 takes it out of the way of who moves by keyboard. */
  tabIndex?: 0 | -1;
  testID?: string;
  ref?: Ref<View>;
}
