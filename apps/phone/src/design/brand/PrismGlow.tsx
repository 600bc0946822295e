/*
 * Draws a disc whose radial gradient is strongest in the middle and clear at the rim, a little
 * stronger in the dark scheme: 0.22 against 0.16 at the centre.
 */
import { useId } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import Svg, { Circle, RadialGradient, Stop } from 'react-native-svg';
import { colors, isDark } from '#/design/theme';

interface PrismGlowProps {
  size: number;
  style?: StyleProp<ViewStyle>;
}

/** A soft round light; touches go through it. */
export function PrismGlow({ size, style }: PrismGlowProps) {
  const paint = useId();
  // The box is 2 units wide whatever `size` is, so a circle of radius 1 around (1, 1) touches all
  // four sides.
  return (
    <View aria-hidden style={[{ width: size, height: size, pointerEvents: 'none' }, style]}>
      <Svg width={size} height={size} viewBox="0 0 2 2">
        <RadialGradient id={paint} cx="0.5" cy="0.5" r="0.5">
          <Stop offset={0} stopColor={colors.iris} stopOpacity={isDark ? 0.22 : 0.16} />
          <Stop offset={0.6} stopColor={colors.iris} stopOpacity={isDark ? 0.08 : 0.06} />
          <Stop offset={1} stopColor={colors.iris} stopOpacity={0} />
        </RadialGradient>
        <Circle cx={1} cy={1} r={1} fill={`url(#${paint})`} />
      </Svg>
    </View>
  );
}
