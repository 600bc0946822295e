// React Native's lists and scroll views, as this app uses them: with the keyboard up, a tap reaches what it is on.
import type { Ref } from 'react';
import {
  type FlatListProps,
  FlatList as NativeFlatList,
  ScrollView as NativeScrollView,
  type ScrollViewProps,
} from 'react-native';

// biome-ignore lint/suspicious/noExplicitAny: a reference fits any list, as React Native's own does.
export type FlatList<Item = any> = NativeFlatList<Item>;
export type ScrollView = NativeScrollView;

export const FlatList = <Item,>(props: FlatListProps<Item> & { ref?: Ref<FlatList<Item>> }) => (
  <NativeFlatList {...besideKeyboard(props)} />
);

export const ScrollView = (props: ScrollViewProps & { ref?: Ref<ScrollView> }) => (
  <NativeScrollView {...besideKeyboard(props)} />
);

function besideKeyboard<Props extends ScrollViewProps>(props: Props): Props {
  const isAndroid = process.env.EXPO_OS === 'android';
  const isBrowser = process.env.EXPO_OS === 'web';
  return {
    keyboardShouldPersistTaps: 'handled',
    ...props,
    // Only an iPhone's keyboard follows the finger. Android's goes as soon as that drags.
    ...(isAndroid && props.keyboardDismissMode === 'interactive' && { keyboardDismissMode: 'on-drag' }),
    // In a browser every scroll counts as a drag, also one that follows from what somebody types into the field.
    ...(isBrowser && { keyboardDismissMode: 'none' }),
  };
}
