import { useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

/** Whether a page has moved up under its header. `scrollProps` go to the page's scroll view. */
export function useScrolled(threshold = 2) {
  const [scrolled, setScrolled] = useState(false);
  const scrollProps = {
    scrollEventThrottle: 32,
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
      setScrolled(nativeEvent.contentOffset.y > threshold),
  };
  return { scrolled, scrollProps };
}
