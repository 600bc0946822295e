/*
 * Wraps a screen's content in a scroll view with the shared padding and gaps, and passes the
 * caller's ref on to it. Buttons inside react to the first tap while the keyboard is open, and a
 * drag puts the keyboard away.
 */
import type { PropsWithChildren, RefObject } from 'react';
import { StyleSheet } from 'react-native';
import { FieldScroll } from '#/design/fields/FieldScroll';
import type { ScrollView } from '#/design/surfaces/scrolling';
import { space } from '#/design/theme';

/** The scrolling part of a learning screen. */
export const Body = ({ ref, children }: PropsWithChildren<{ ref?: RefObject<ScrollView | null> }>) => (
  <FieldScroll
    ref={ref}
    keyboardShouldPersistTaps="handled"
    keyboardDismissMode="on-drag"
    contentContainerStyle={styles.body}
  >
    {children}
  </FieldScroll>
);

const styles = StyleSheet.create({
  body: { paddingHorizontal: space(4), paddingTop: space(2), paddingBottom: space(12), gap: space(4) },
});
