// Phones enlarge texts themselves when their owner asks for it. Browsers leave that to the page, so there the design
// system's texts follow `FontScale`.
import { createContext, use } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, useWindowDimensions } from 'react-native';

export const FontScale = createContext(1);

/** How much texts are enlarged, by the phone or by `FontScale`, up to `cap`. For sizes that must grow with them. */
export const useFontScale = (cap: number) => Math.min(use(FontScale) * useWindowDimensions().fontScale, cap);

/** The style with its sizes enlarged by `FontScale`, up to `cap`. */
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
