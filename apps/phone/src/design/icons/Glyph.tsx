import Svg, { Path } from 'react-native-svg';
import { colors } from '#/design/theme';
import { layoutIsRtl } from '#/platform/locale';
import { type GlyphName, outlineOf } from './glyphs';

interface GlyphProps {
  name: GlyphName;
  size?: number;
  color?: string;
  /** In units of the grid, 24 to the glyph's side. */
  stroke?: number;
}

/** One of our own line glyphs. It says nothing to a screen reader: the control that holds it carries the label. */
export function Glyph({ name, size = 16, color = colors.text, stroke = 1.8 }: GlyphProps) {
  const mirrored = name === 'chevron' && layoutIsRtl();
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" fill="none" aria-hidden>
      <Path
        d={outlineOf(name)}
        transform={mirrored ? 'translate(24 0) scale(-1 1)' : undefined}
        fill={name === 'sparkle' ? color : 'none'}
        stroke={color}
        strokeWidth={stroke}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}
