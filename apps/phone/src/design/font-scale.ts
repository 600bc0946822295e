// Phones enlarge texts themselves. Browsers leave it to the page, so there the kit's texts follow this scale.
import { createContext, use } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, useWindowDimensions } from 'react-native';

export const FontScale = createContext(1);

/** How much larger than drawn texts are read, by whichever way. */
export const useFontScale = (cap: number) => Math.min(use(FontScale) * useWindowDimensions().fontScale, cap);

export function useScaledText(
  style: StyleProp<TextStyle>,
  cap = Number.POSITIVE_INFINITY,
): StyleProp<TextStyle> {
  const scale = Math.min(use(FontScale), cap);
  if (scale === 1) return style;
  const { fontSize, lineHeight } = StyleSheet.flatten(style) ?? {};
  return [
    style,
    fontSize !== undefined && { fontSize: fontSize * scale },
    lineHeight !== undefined && { lineHeight: lineHeight * scale },
  ];
}
