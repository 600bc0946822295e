import { type RefObject, useRef } from 'react';
import { ScrollView, type ScrollViewProps, TextInput, View } from 'react-native';

const MARGIN = 16;

interface FieldScrollProps extends ScrollViewProps {
  ref?: RefObject<ScrollView | null>;
}

/** A scroller that keeps the field being written in in sight when a keyboard takes room from it. */
export function FieldScroll({ ref, children, ...rest }: FieldScrollProps) {
  const own = useRef<ScrollView>(null);
  const scroller = ref ?? own;
  const content = useRef<View>(null);
  const offset = useRef(0);

  const showField = (visibleHeight: number) => {
    if (!content.current) return;
    TextInput.State.currentlyFocusedInput()?.measureLayout(content.current, (_left, top, _width, height) => {
      const hidden = top + height + MARGIN - (offset.current + visibleHeight);
      if (hidden > 0) scroller.current?.scrollTo({ y: offset.current + hidden });
    });
  };

  return (
    <ScrollView
      {...rest}
      ref={scroller}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => {
        offset.current = nativeEvent.contentOffset.y;
      }}
      onLayout={({ nativeEvent }) => showField(nativeEvent.layout.height)}
    >
      <View ref={content}>{children}</View>
    </ScrollView>
  );
}
