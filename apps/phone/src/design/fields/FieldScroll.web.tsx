import type { RefObject } from 'react';
import type { ScrollViewProps } from 'react-native';
import { ScrollView } from '#/design/surfaces/scrolling';

/** In a browser every view is an HTML element. */
function scrollIntoView(target: unknown) {
  if (!(target instanceof HTMLElement)) return;
  target.style.scrollMargin = '16px';
  target.scrollIntoView({ block: 'nearest' });
}

// Buttons don't count: one that moved while it is pressed would be missed.
const isField = (target: unknown) =>
  target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;

/** For views inside a `FieldScroll`: scrolls just as far as it takes to see the whole of one. */
export const useScrollIntoView = () => scrollIntoView;

interface FieldScrollProps extends ScrollViewProps {
  ref?: RefObject<ScrollView | null>;
}

/** A scroll view that keeps the focused field in sight when the keyboard takes room away. */
export const FieldScroll = (props: FieldScrollProps) => (
  <ScrollView
    // Makes it focusable, so that arrow keys scroll a text without any buttons.
    tabIndex={0}
    {...props}
    // Here any scrolling would count as a drag and close the keyboard, even scrolling to the focused field.
    keyboardDismissMode="none"
    onLayout={() => isField(document.activeElement) && scrollIntoView(document.activeElement)}
    onFocus={({ target }) => isField(target) && scrollIntoView(target)}
  />
);
