/*
 * Draws the parts of a menu that only inform: a heading, a faint remark and a dividing line. All
 * three share the themed styles at the end and keep no state.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';

/** A small heading over some entries of a menu. */
export const MenuLabel = ({ children }: { children: Words }) => (
  <Text role="heading" aria-level={3} style={styles.label}>
    {children}
  </Text>
);

/**
 * Has no heading role, unlike the label, so a screen reader doesn't list it among the headings.
 */
export const MenuNote = ({ children, testID }: { children: Words; testID?: string }) => (
  <Text testID={testID} style={styles.note}>
    {children}
  </Text>
);

/**
 * Its height is the thinnest line the device can draw.
 */
export const MenuSeparator = () => <View style={styles.separator} />;

const styles = themed(() =>
  StyleSheet.create({
    label: {
      fontSize: size.caption,
      lineHeight: 16,
      fontWeight: weight.medium,
      color: colors.textFaint,
      paddingTop: 8,
      paddingBottom: 4,
    },
    note: {
      fontSize: size.caption,
      lineHeight: 16,
      color: colors.textFaint,
      paddingVertical: 8,
    },
    separator: {
      height: StyleSheet.hairlineWidth,
      marginVertical: 6,
      backgroundColor: colors.border,
    },
  }),
);
