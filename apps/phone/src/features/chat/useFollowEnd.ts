import { useMemo, useRef } from 'react';
import type { FlatList, ScrollViewProps } from 'react-native';

/** Who comes back so near to the end wants to follow again. */
const NEAR = 80;

/** Keeps a list at its end while that grows, unless its reader has gone back. */
export function useFollowEnd() {
  const list = useRef<FlatList>(null);
  return useMemo(() => {
    let following = true;
    let offset = 0;
    let content = 0;
    let shown = 0;
    const follow = () => {
      if (following) list.current?.scrollToOffset({ offset: Math.max(0, content - shown), animated: false });
    };
    const scrollProps = {
      scrollEventThrottle: 1,
      onScroll({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) {
        const moved = contentOffset.y - offset;
        offset = contentOffset.y;
        // What is known from the last layout may be older than the move: a list that gets room moves by itself.
        const below = contentSize.height - layoutMeasurement.height - offset;
        // The first small step back counts, or the list would fight it.
        if (moved < 0) following = below < 1;
        else if (moved > 0 && below < NEAR) following = true;
      },
      onContentSizeChange(_, height) {
        content = height;
        follow();
      },
      onLayout({ nativeEvent }) {
        shown = nativeEvent.layout.height;
        follow();
      },
    } satisfies ScrollViewProps;
    const goToEnd = () => {
      following = true;
      follow();
    };
    return { list, scrollProps, goToEnd };
  }, []);
}
