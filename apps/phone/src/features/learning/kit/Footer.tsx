/*
 * Lays its children out in a bar with a hairline on top, and leaves room below them for the part
 * of the screen that the system covers.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { colors, space } from '#/design/theme';
import { themed } from '#/design/themed';

/** What stays in reach below a scrolling page. */
export function Footer({ children }: PropsWithChildren) {
  const { bottom } = useSafeAreaInsets();
  // The inset differs by device and is known only while rendering, so it is added here and not in
  // the styles.
  return <View style={[styles.footer, { paddingBottom: bottom + space(3) }]}>{children}</View>;
}

const styles = themed(() =>
  StyleSheet.create({
    footer: {
      gap: space(2),
      paddingTop: space(3),
      paddingHorizontal: space(4),
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
      backgroundColor: colors.bg,
    },
  }),
);
