/*
 * Turns the surroundings of a paragraph into one flat text style. The medium size is the base for
 * the others, which state only what differs.
 */
import { StyleSheet, type TextStyle } from 'react-native';
import { colors, font, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';

export type TextSize = 'sm' | 'md' | 'lg' | 'xl';

/** How the text around a paragraph makes it look. */
export interface Look {
  size: TextSize;
  /** Without a margin below. */
  tight: boolean;
  center: boolean;
  inQuote?: boolean;
  inList?: boolean;
}

const styles = themed(() =>
  StyleSheet.create({
    md: {
      fontSize: size.input,
      lineHeight: 24,
      color: colors.text,
      fontFamily: font.text,
      marginBottom: space(3),
    },
    sm: { fontSize: size.ui, lineHeight: 20, marginBottom: space(2) },
    lg: { fontSize: size.h3, lineHeight: 28, fontWeight: weight.medium, letterSpacing: -0.2 },
    xl: { fontSize: size.h2, lineHeight: 32, fontWeight: weight.semibold, letterSpacing: -0.4 },
    inList: { marginBottom: space(1) },
    inQuote: { color: colors.textDim },
    tight: { marginBottom: 0 },
    center: { textAlign: 'center' },
  }),
);

/**
 * Later entries win, and false ones are skipped. A small paragraph in a list first gets a margin
 * of `space(2)`, then `space(1)`, and 0 if it is also tight; `tight` must therefore follow the
 * sizes and `inList`. A large one keeps the medium margin, as `lg` sets none.
 */
export const paragraphStyle = ({ size, tight, center, inQuote, inList }: Look): TextStyle =>
  StyleSheet.flatten([
    styles.md,
    size !== 'md' && styles[size],
    inList && styles.inList,
    inQuote && styles.inQuote,
    tight && styles.tight,
    center && styles.center,
  ]);
