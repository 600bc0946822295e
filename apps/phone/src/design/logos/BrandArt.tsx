/*
 * Turns art that is kept as data into SVG. `LogoArt` walks a tree of nodes with `draw`, while
 * `MarkArt` fills a single path with one colour that depends on the theme.
 */
import type { ElementType, ReactNode } from 'react';
import Svg, { Circle, Ellipse, G, Path, Polygon, Rect } from 'react-native-svg';
import { colors, isDark } from '#/design/theme';
import type { BrandLogo, LogoNode } from './brand-logos';
import type { BrandMark } from './brand-marks';
import type { DrawableKind } from './find-art';
import { lifted } from './lifted';

const ELEMENTS: Record<DrawableKind, ElementType> = {
  path: Path,
  g: G,
  rect: Rect,
  circle: Circle,
  ellipse: Ellipse,
  polygon: Polygon,
};

/**
 * Calls itself for the children of a group. The index can serve as the key because the art's nodes
 * keep their order.
 */
const draw = ([kind, attributes, children]: LogoNode, index: number): ReactNode => {
  const Element = ELEMENTS[kind as DrawableKind];
  return (
    <Element key={index} {...attributes}>
      {children?.map(draw)}
    </Element>
  );
};

/** Takes a logo from `brandLogo`, which returns only those that can be drawn. */
export function LogoArt({ logo, width }: { logo: BrandLogo; width: number }) {
  const [, , boxWidth, boxHeight] = logo.vb.split(' ').map(Number);
  // Height per unit of width, at most 1, so a tall box gets a square. '0 0 100 46' at width 27
  // becomes 12 high.
  const flatness = Math.min(1, (boxHeight || 24) / (boxWidth || 24));
  return (
    <Svg width={width} height={Math.round(width * flatness)} viewBox={logo.vb}>
      {logo.nodes.map(draw)}
    </Svg>
  );
}

export function MarkArt({ mark, size }: { mark: BrandMark; size: number }) {
  const own = isDark ? lifted(mark.hex) : `#${mark.hex}`;
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24">
      <Path d={mark.d} fill={mark.mono ? colors.text : own} />
    </Svg>
  );
}
