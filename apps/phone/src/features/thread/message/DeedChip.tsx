/*
 * Draws a short text behind a check mark, on two lines at most, as one chip with one spoken label.
 * The chip takes up to 86% of the width, and the text shrinks to fit beside the mark.
 */
import { StyleSheet, View } from 'react-native';
import { Glyph } from '#/design/icons/Glyph';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface DeedChipProps {
  /**
   * Also the spoken label where none is given, so a label is needed only when the two should
   * differ.
   */
  text: Words;
  /** What a phone's screen reader says. */
  label?: Words;
}

/** Something that a person did in the chat without writing. */
export const DeedChip = ({ text, label = text }: DeedChipProps) => (
  <View {...spokenAs(label)} style={styles.chip}>
    <Glyph name="check" size={14} color={colors.textDim} />
    <Text numberOfLines={2} style={styles.text}>
      {text}
    </Text>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      maxWidth: '86%',
      minHeight: height.chip,
      paddingVertical: 6,
      paddingHorizontal: space(3),
      borderRadius: radius.lg,
      backgroundColor: colors.hover,
    },
    text: { ...type.small, flexShrink: 1, color: colors.text },
  }),
);
