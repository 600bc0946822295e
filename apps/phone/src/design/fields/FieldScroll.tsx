/*
 * Scrolls a target into view by comparing its place in the content with the last known offset and
 * visible height. Scroll and layout events keep those two up to date in refs, without rendering
 * again. A change of layout brings the focused input into sight, and children can ask for the same
 * through the context.
 */
import { createContext, type RefObject, use, useRef } from 'react';
import { type ScrollViewProps, TextInput, type View } from 'react-native';
import { ScrollView } from '#/design/surfaces/scrolling';

const MARGIN = 16;

type ScrollIntoView = (target: Pick<View, 'measureLayout'> | null) => void;

/**
 * Outside a `FieldScroll` the call does nothing.
 */
const ScrollIntoViewContext = createContext<ScrollIntoView>(() => {});

/** For views inside a `FieldScroll`: scrolls just as far as it takes to see the whole of one. */
export const useScrollIntoView = (): ScrollIntoView => use(ScrollIntoViewContext);

interface FieldScrollProps extends ScrollViewProps {
  ref?: RefObject<ScrollView | null>;
}

/** A scroll view that keeps the focused field in sight when the keyboard takes room away. */
export function FieldScroll({ ref, onScroll, children, ...rest }: FieldScrollProps) {
  const own = useRef<ScrollView>(null);
  const scroller = ref ?? own;
  const content = useRef<View>(null!);
  const offset = useRef(0);
  const visibleHeight = useRef(0);

  const scrollIntoView: ScrollIntoView = (target) => {
    if (!content.current) return;
    // Measured against the content, not the screen, so `top` stays the same however far it is
    // scrolled.
    target?.measureLayout(content.current, (_left, top, _width, height) => {
      // A field at 500, 44 high, needs 560 with the margin; with offset 100 and height 400, 60 are
      // hidden and it scrolls to 160. A target above the visible part gives a negative number and
      // moves nothing.
      const hidden = top + height + MARGIN - (offset.current + visibleHeight.current);
      if (hidden > 0) scroller.current?.scrollTo({ y: offset.current + hidden });
    });
  };

  return (
    <ScrollView
      {...rest}
      ref={scroller}
      innerViewRef={content}
      scrollEventThrottle={16}
      onScroll={(event) => {
        offset.current = event.nativeEvent.contentOffset.y;
        onScroll?.(event);
      }}
      onLayout={({ nativeEvent }) => {
        // Must be stored before the call below, which reckons with the new height.
        visibleHeight.current = nativeEvent.layout.height;
        scrollIntoView(TextInput.State.currentlyFocusedInput());
      }}
    >
      <ScrollIntoViewContext value={scrollIntoView}>{children}</ScrollIntoViewContext>
    </ScrollView>
  );
}
