import { type StyleProp, View, type ViewStyle } from 'react-native';
import { tint } from '#/design/color';
import { colors, radius } from '#/design/theme';
import { Mark, type MarkProps } from './Mark';

interface IconTileProps extends MarkProps {
  /** The tile's side. */
  size?: number;
  color?: string;
  iconSize?: number;
  style?: StyleProp<ViewStyle>;
}

/** The corner radius for a tile with sides of `size`. */
export function tileRadius(size: number) {
  if (size <= 24) return radius.xs;
  return size >= 44 ? radius.field : radius.sm;
}

function defaultIconSize(size: number) {
  if (size <= 24) return 14;
  return size >= 44 ? 22 : 18;
}

function lookOf(color: string): [foreground: string, background: string] {
  if (color === colors.text) return [colors.accentStrong, colors.accentSoft];
  if (color === colors.textDim) return [color, colors.hover];
  return [color, tint(color, 0.1)];
}

/** An icon on a soft square of its own colour. The text beside it says what it means. */
export function IconTile({
  icon = 'ellipse-outline',
  glyph,
  size = 32,
  color = colors.text,
  iconSize = defaultIconSize(size),
  style,
}: IconTileProps) {
  const [foreground, background] = lookOf(color);
  const tile = {
    width: size,
    height: size,
    borderRadius: tileRadius(size),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: background,
  } as const;
  return (
    <View aria-hidden style={[tile, style]}>
      <Mark icon={icon} glyph={glyph} size={iconSize} color={foreground} />
    </View>
  );
}
