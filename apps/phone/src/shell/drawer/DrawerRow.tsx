/*
 * Draws one pressable row that acts as a link: something leading, a label on one line, something
 * trailing. `current` shows in three ways at once: as the selected state for screen readers, as a
 * background and as a heavier label.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, height, radius, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';

interface DrawerRowProps {
  /**
   * Cut off at the end of its line when it is too long; `spoken` is still read whole.
   */
  label: Words;
  /** Where it says more than the label. */
  spoken?: Words;
  /** It leads to what is on screen now. */
  current?: boolean;
  leading?: ReactNode;
  /**
   * Hidden from screen readers: a count or mark shown here reaches them only if `spoken` says it
   * too.
   */
  trailing?: ReactNode;
  onPress: () => void;
}

export const DrawerRow = ({
  label,
  spoken = label,
  current = false,
  leading,
  trailing,
  onPress,
}: DrawerRowProps) => (
  <Press
    role="link"
    scale={0.99}
    selected={current}
    accessibilityLabel={spoken}
    onPress={onPress}
    style={[styles.row, current && { backgroundColor: colors.hover }]}
  >
    {leading}
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={CHROME_MAX_SCALE}
      style={[styles.label, current && { fontWeight: weight.medium }]}
    >
      {label}
    </Text>
    {trailing ? <View aria-hidden>{trailing}</View> : null}
  </Press>
);

/**
 * The label's `flex` takes the free width, which pushes the trailing part to the far end. The
 * height is a minimum, so larger text can make the row grow.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: height.lg,
      paddingHorizontal: space(3),
      borderRadius: radius.md,
    },
    label: { flex: 1, fontSize: size.read, lineHeight: 20, color: colors.text },
  }),
);
