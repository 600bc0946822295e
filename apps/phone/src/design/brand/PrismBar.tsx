/*
 * Draws a rounded SVG rectangle filled with a horizontal gradient built from the theme's colours.
 */
import { useId } from 'react';
import Svg, { LinearGradient, Rect, Stop } from 'react-native-svg';
import { colors } from '#/design/theme';

interface PrismBarProps {
  width: number;
  height?: number;
}

/** A line in the brand's four colours that fades out at both ends. */
export function PrismBar({ width, height = 2 }: PrismBarProps) {
  // On the web an SVG id counts for the whole page, so two bars need different ones.
  const paint = useId();
  const { prism } = colors;
  // With four colours the solid stops lie at 0.12, 0.373, 0.627 and 0.88; the divisor 3 and
  // `prism[3]` rely on that number.
  const stops = [
    { offset: 0, color: prism[0], opacity: 0 },
    ...prism.map((color, index) => ({ offset: 0.12 + (0.76 * index) / 3, color, opacity: 1 })),
    { offset: 1, color: prism[3], opacity: 0 },
  ];
  return (
    <Svg width={width} height={height} aria-hidden>
      <LinearGradient id={paint} x1="0" y1="0" x2="1" y2="0">
        {stops.map(({ offset, color, opacity }) => (
          <Stop key={offset} offset={offset} stopColor={color} stopOpacity={opacity} />
        ))}
      </LinearGradient>
      <Rect width={width} height={height} rx={height / 2} fill={`url(#${paint})`} />
    </Svg>
  );
}
