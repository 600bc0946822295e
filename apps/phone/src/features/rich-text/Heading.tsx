/*
 * Draws a heading as a `Line` in one of three looks, with a level for screen readers that is
 * worked out apart from the look.
 */
import type { Inline } from '@ruvo/visuals/markdown/blocks';
import { StyleSheet } from 'react-native';
import { colors, font, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Line } from './Line';

interface HeadingProps {
  depth: number;
  tokens: readonly Inline[];
  /** Nothing stands above it. */
  isFirst: boolean;
}

export function Heading({ depth, tokens, isFirst }: HeadingProps) {
  // Depths from 3 on share the smallest look, so 3 and 6 differ only in the level they announce.
  const style = depth <= 1 ? styles.first : depth === 2 ? styles.second : styles.third;
  // The level is one more than the depth and stops at 6: depth 1 gives 2, depth 5 gives 6, and
  // depth 6 stays at 6. The first heading gets a copy of its style without the top margin, so the
  // shared style is left as it is.
  return (
    <Line
      tokens={tokens}
      role="heading"
      // The first level is the title of the page.
      aria-level={Math.min(depth + 1, 6)}
      style={isFirst ? { ...style, marginTop: 0 } : style}
    />
  );
}

const styles = themed(() => {
  const heading = { fontWeight: weight.semibold, color: colors.text } as const;
  return StyleSheet.create({
    first: {
      ...heading,
      fontFamily: font.display,
      fontSize: size.h3,
      lineHeight: 26,
      letterSpacing: -0.4,
      marginTop: space(5),
      marginBottom: space(2),
    },
    second: {
      ...heading,
      fontSize: size.input,
      lineHeight: 22,
      letterSpacing: -0.2,
      marginTop: space(5),
      marginBottom: space(2),
    },
    third: {
      ...heading,
      fontSize: size.read,
      lineHeight: 22,
      letterSpacing: -0.1,
      marginTop: space(3),
      marginBottom: space(1),
    },
  });
});
