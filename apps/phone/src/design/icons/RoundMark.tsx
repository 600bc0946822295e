import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, size, weight } from '#/design/theme';

interface RoundMarkProps {
  /** What it says to a screen reader. */
  label: string;
  background?: string;
  /** A number, or a small glyph. */
  children: ReactNode;
}

/** The round sign before a line. */
export const RoundMark = ({ label, background = colors.hover, children }: RoundMarkProps) => (
  <View role="img" aria-label={label} style={[styles.mark, { backgroundColor: background }]}>
    {typeof children === 'number' ? (
      // Enlarged, it would fill the mark to its edge.
      <Text maxFontSizeMultiplier={1} style={[styles.number, { color: colors.textDim }]}>
        {verbatim(children)}
      </Text>
    ) : (
      children
    )}
  </View>
);

const styles = StyleSheet.create({
  mark: { width: 20, height: 20, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  number: {
    fontSize: size.caption,
    lineHeight: 16,
    fontWeight: weight.semibold,
    fontVariant: ['tabular-nums'],
  },
});
