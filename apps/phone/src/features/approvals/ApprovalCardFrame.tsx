/*
 * Draws a bordered, padded box around its children and presents them to screen readers as one
 * group. It holds no state, so whoever renders it decides when it looks dimmed.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { textOf, type Words } from '#/design/text/verbatim';
import { borderW, colors, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';

interface ApprovalCardFrameProps extends PropsWithChildren {
  /**
   * Left out, the group gets no label of its own: `textOf` runs only when there are words to turn
   * into a string.
   */
  accessibilityLabel?: Words;
  /** It can't be answered any more. */
  dimmed?: boolean;
  /**
   * Applied last, so it wins over both the frame and the dimmed opacity.
   */
  style?: StyleProp<ViewStyle>;
}

/** The frame of approvals that stand in a list of their own. */
export const ApprovalCardFrame = ({
  accessibilityLabel,
  dimmed = false,
  style,
  children,
}: ApprovalCardFrameProps) => (
  <View
    role="group"
    aria-label={accessibilityLabel && textOf(accessibilityLabel)}
    style={[styles.frame, dimmed && styles.dimmed, style]}
  >
    {children}
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    frame: {
      padding: space(4),
      marginBottom: space(2),
      borderRadius: radius.lg,
      borderWidth: borderW,
      borderColor: colors.hairline,
      backgroundColor: colors.surface,
    },
    dimmed: { opacity: 0.7 },
  }),
);
