/*
 * Sets its children off with a bar and some space on the side where lines start, which is the
 * right in a right-to-left layout.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { colors, space } from '#/design/theme';
import { themed } from '#/design/themed';

export const Quote = ({ children }: PropsWithChildren) => <View style={styles.quote}>{children}</View>;

const styles = themed(() =>
  StyleSheet.create({
    quote: {
      paddingStart: space(3),
      borderStartWidth: 3,
      borderStartColor: colors.borderStrong,
    },
  }),
);
