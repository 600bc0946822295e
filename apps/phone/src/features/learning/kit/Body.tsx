import type { PropsWithChildren } from 'react';
import { StyleSheet } from 'react-native';
import { FieldScroll } from '#/design/fields/FieldScroll';
import { space } from '#/design/theme';

/** The scrolling part of a learning screen. */
export const Body = ({ children }: PropsWithChildren) => (
  <FieldScroll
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
