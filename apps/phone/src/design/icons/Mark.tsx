import { Glyph } from './Glyph';
import type { GlyphName } from './glyphs';
import { Icon, type IconName } from './Icon';

export interface MarkProps {
  /** A name of the icon font. */
  icon?: IconName;
  /** A line glyph of our own; it wins over the icon. */
  glyph?: GlyphName;
}

/** An icon from either set, for parts that take both. */
export function Mark({ icon, glyph, ...look }: MarkProps & { size: number; color: string }) {
  if (glyph) return <Glyph name={glyph} {...look} />;
  return icon ? <Icon name={icon} {...look} /> : null;
}
