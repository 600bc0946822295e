/*
 * Shows one settled outcome as an icon, a label and an optional element at the end, inside a live
 * region so that screen readers can speak the change.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { CheckMark } from '#/design/icons/CheckMark';
import { Glyph } from '#/design/icons/Glyph';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, height, space, type } from '#/design/theme';

interface ApprovalOutcomeRowProps {
  /**
   * Picks the icon: a check mark for approved, an x for denied, a clock for expired.
   */
  kind: 'approved' | 'denied' | 'expired';
  label: Words;
  /** Stands at the end. */
  right?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** What became of a question, in the place of its buttons. */
export function ApprovalOutcomeRow({ kind, label, right, style }: ApprovalOutcomeRowProps) {
  // Only an approval keeps the text's normal colour; the other two dim both icon and label.
  const isApproved = kind === 'approved';
  return (
    <Live style={[styles.row, style]}>
      {isApproved ? (
        <CheckMark size={18} />
      ) : (
        <Glyph name={kind === 'denied' ? 'x' : 'clock'} size={18} color={colors.textDim} />
      )}
      <Text style={[type.ui, styles.label, !isApproved && { color: colors.textDim }]}>{label}</Text>
      {right}
    </Live>
  );
}

/**
 * The label takes the spare width, which pushes `right` to the end.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space(2), minHeight: height.md },
  label: { flex: 1 },
});
