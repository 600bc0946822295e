/*
 * Draws a second-level heading with an optional element at the far end of its line. The row may
 * wrap, so what finds no room beside the title goes below it. The colour is laid over the shared
 * style at each render.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';

interface SectionTitleProps {
  children: Words;
  /**
   * Goes straight into a `View`, where phones take no bare string: text must come inside a text
   * element.
   */
  right?: ReactNode;
  color?: string;
}

/** The small heading over a part of a page. */
export const SectionTitle = ({ children, right, color = colors.textDim }: SectionTitleProps) => (
  <View style={styles.section}>
    <Text
      role="heading"
      aria-level={2}
      maxFontSizeMultiplier={TITLE_MAX_SCALE}
      style={[styles.title, { color }]}
    >
      {children}
    </Text>
    {right}
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    section: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      columnGap: 12,
      minHeight: 20,
      marginTop: space(8),
      marginBottom: space(2),
      paddingHorizontal: space(4),
    },
    title: {
      flexShrink: 1,
      fontSize: size.label,
      fontWeight: weight.medium,
      letterSpacing: -0.05,
    },
  }),
);
