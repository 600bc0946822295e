import type { RefObject } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

interface FieldScrollProps extends ScrollViewProps {
  ref?: RefObject<ScrollView | null>;
}

function showField() {
  const field = document.activeElement;
  if (!(field instanceof HTMLElement)) return;
  field.style.scrollMargin = '16px';
  field.scrollIntoView({ block: 'nearest' });
}

/** A scroller that keeps the field being written in in sight when a keyboard takes room from it. */
export const FieldScroll = (props: FieldScrollProps) => (
  <ScrollView
    {...props}
    // Arrow keys can then scroll a text that holds nothing to press.
    tabIndex={0}
    // The browser's version takes any scrolling for a drag, also that which brings a field into sight.
    keyboardDismissMode="none"
    onLayout={showField}
  />
);
