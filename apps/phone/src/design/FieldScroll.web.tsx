import type { RefObject } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

/** What is a view on a phone is an element here. */
function show(target: unknown) {
  if (!(target instanceof HTMLElement)) return;
  target.style.scrollMargin = '16px';
  target.scrollIntoView({ block: 'nearest' });
}

// A button that moved as it was pressed would be missed.
const isField = (target: unknown) =>
  target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;

/** Scrolls no further than it takes to see a view of the scroller around it. */
export const useShow = () => show;

interface FieldScrollProps extends ScrollViewProps {
  ref?: RefObject<ScrollView | null>;
}

/** A scroller that keeps the field being written in in sight when a keyboard takes room from it. */
export const FieldScroll = (props: FieldScrollProps) => (
  <ScrollView
    // Arrow keys can then scroll a text that holds nothing to press.
    tabIndex={0}
    {...props}
    // The browser's version takes any scrolling for a drag, also that which brings a field into sight.
    keyboardDismissMode="none"
    onLayout={() => show(document.activeElement)}
    onFocus={({ target }) => isField(target) && show(target)}
  />
);
