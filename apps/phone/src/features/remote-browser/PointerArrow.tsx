import Svg, { Circle, Path } from 'react-native-svg';
import { colors } from '#/design/theme';

interface PointerArrowProps {
  width: number;
  height: number;
  /** Something bright behind it, on pages full of detail. */
  halo?: boolean;
}

/** Where the drawing's tip is, from its corner. */
export const TIP = { x: 3, y: 3 };

/** The assistant's pointer. It lies on pages of any colour, so its own never change. */
export const PointerArrow = ({ width, height, halo = false }: PointerArrowProps) => (
  <Svg width={width} height={height} viewBox="0 0 24 30" preserveAspectRatio="xMinYMin">
    {halo ? <Circle cx={10} cy={13} r={10} fill={colors.accent} opacity={0.5} /> : null}
    <Path
      d="M3 3v19.2l4.9-4.5 3.3 7.6 3.8-1.7-3.3-7.4h6.5z"
      fill="#101014"
      stroke="#ffffff"
      strokeWidth={1.8}
      strokeLinejoin="round"
    />
  </Svg>
);
