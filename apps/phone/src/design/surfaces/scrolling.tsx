// React Native's lists and scroll views, as this app uses them: with the keyboard up, a tap reaches what it is on.
import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import {
  Dimensions,
  type FlatListProps,
  FlatList as NativeFlatList,
  ScrollView as NativeScrollView,
  type ScrollViewProps,
} from 'react-native';
import { clock } from '#/platform/clock';

// biome-ignore lint/suspicious/noExplicitAny: a reference fits any list, as React Native's own does.
export type FlatList<Item = any> = NativeFlatList<Item>;
export type ScrollView = NativeScrollView;

interface Scroller<Handle> {
  ref?: Ref<Handle>;
  /** How far it was scrolled when its screen was last built: it begins there. */
  place?: { current: number };
}

export function FlatList<Item>({ ref, place, ...props }: FlatListProps<Item> & Scroller<FlatList<Item>>) {
  const scrollTo = (list: FlatList, offset: number) => list.scrollToOffset({ offset, animated: false });
  return <NativeFlatList {...besideKeyboard(props)} {...useReturn(ref, place, scrollTo)} />;
}

export function ScrollView({ ref, place, ...props }: ScrollViewProps & Scroller<ScrollView>) {
  const scrollTo = (view: ScrollView, y: number) => view.scrollTo({ y, animated: false });
  return <NativeScrollView {...besideKeyboard(props)} {...useReturn(ref, place, scrollTo)} />;
}

/** By then the content is usually there, and whoever reads has their own place. */
const BUILT_MS = 1000;
/** A busy device may take so long until the page is tall enough. */
const LATEST_MS = 5000;

function useReturn<Handle>(
  ref: Ref<Handle> | undefined,
  place: Scroller<Handle>['place'],
  scrollTo: (scroller: Handle, place: number) => void,
) {
  const scroller = useRef<Handle>(null);
  useImperativeHandle(place && ref, () => scroller.current as Handle, []);
  const [{ from, begun }] = useState(() => ({ from: place?.current ?? 0, begun: clock.elapsed() }));
  const wasTallEnough = useRef(false);
  if (from <= 0) return { ref: place ? scroller : ref };
  return {
    ref: scroller,
    onContentSizeChange(_width: number, height: number) {
      const most = wasTallEnough.current ? BUILT_MS : LATEST_MS;
      if (scroller.current && clock.elapsed() < begun + most) scrollTo(scroller.current, from);
      wasTallEnough.current ||= height > from + Dimensions.get('window').height / 2;
    },
  };
}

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
