import { createContext, type RefObject, use, useRef } from 'react';
import { ScrollView, type ScrollViewProps, TextInput, View } from 'react-native';

const MARGIN = 16;

type Show = (target: Pick<View, 'measureLayout'> | null) => void;

const ShowContext = createContext<Show>(() => {});

/** Scrolls no further than it takes to see a view of the scroller around it. */
export const useShow = (): Show => use(ShowContext);

interface FieldScrollProps extends ScrollViewProps {
  ref?: RefObject<ScrollView | null>;
}

/** A scroller that keeps the field being written in in sight when a keyboard takes room from it. */
export function FieldScroll({ ref, children, ...rest }: FieldScrollProps) {
  const own = useRef<ScrollView>(null);
  const scroller = ref ?? own;
  const content = useRef<View>(null);
  const offset = useRef(0);
  const visibleHeight = useRef(0);

  const show: Show = (target) => {
    if (!content.current) return;
    target?.measureLayout(content.current, (_left, top, _width, height) => {
      const hidden = top + height + MARGIN - (offset.current + visibleHeight.current);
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
      onLayout={({ nativeEvent }) => {
        visibleHeight.current = nativeEvent.layout.height;
        show(TextInput.State.currentlyFocusedInput());
      }}
    >
      <View ref={content}>
        <ShowContext value={show}>{children}</ShowContext>
      </View>
    </ScrollView>
  );
}
