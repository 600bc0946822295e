import { useState } from 'react';
import type { NativeScrollEvent } from 'react-native';
import { useKeptRef } from '#/design/kept-with-screen';

/** Whether a page has moved up under its header. `scrollProps` go to the page's scroll view. */
export function useScrolled(threshold = 2) {
  const [scrolled, setScrolled] = useState(false);
  const place = useKeptRef('scrolled', 0);
  const scrollProps = {
    place,
    scrollEventThrottle: 32,
    onScroll({ nativeEvent }: { nativeEvent: Pick<NativeScrollEvent, 'contentOffset'> }) {
      place.current = nativeEvent.contentOffset.y;
      setScrolled(nativeEvent.contentOffset.y > threshold);
    },
  };
  return { scrolled, scrollProps };
}
