/*
 * Centres a glyph in a rounded square and derives corner, glyph size and stroke from the side: the
 * default 20 gives a corner of 6, a glyph of 11 and a stroke of 2.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { colors } from '#/design/theme';
import { Glyph } from './Glyph';
import type { GlyphName } from './glyphs';

interface GlyphTileProps {
  name: GlyphName;
  /** The tile's side. */
  size?: number;
  color?: string;
  style?: StyleProp<ViewStyle>;
}

function cornerOf(size: number) {
  if (size < 28) return 6;
  return size < 44 ? 8 : 12;
}

/** A glyph on a soft square. */
export function GlyphTile({ name, size = 20, color = colors.text, style }: GlyphTileProps) {
  const square = {
    width: size,
    height: size,
    borderRadius: cornerOf(size),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.hover,
  } as const;
  // The caller's style comes last and may override the square, but the glyph still follows `size`.
  return (
    <View aria-hidden style={[square, style]}>
      <Glyph name={name} size={Math.round(size * 0.56)} color={color} stroke={size < 28 ? 2 : 1.8} />
    </View>
  );
}
