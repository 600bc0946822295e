/*
 * A grey block that fades back and forth while its screen has focus. Under reduced motion it gets
 * no animation at all, and the caller's `style` comes last, so it can override size and colour.
 */
import type { DimensionValue, StyleProp, ViewStyle } from 'react-native';
import Animated, { type CSSAnimationProperties } from 'react-native-reanimated';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { colors, radius as radii } from '#/design/theme';

interface SkeletonProps {
  width?: DimensionValue;
  height?: number;
  radius?: number;
  style?: StyleProp<ViewStyle>;
}

/** Holds the place of something that is still loading. It breathes only on the screen in front. */
export function Skeleton({ width = '100%', height = 16, radius = radii.sm, style }: SkeletonProps) {
  // Pausing keeps the animation's place, so it goes on from there instead of starting over.
  const playState = useScreenFocused() ? 'running' : 'paused';
  return (
    <Animated.View
      aria-hidden
      style={[
        { width, height, borderRadius: radius, backgroundColor: colors.hover },
        !REDUCED_MOTION && [BREATHING, { animationPlayState: playState }],
        style,
      ]}
    />
  );
}

/**
 * Each direction takes 800 ms; alternating avoids a jump from 0.45 back to 1.
 */
const BREATHING: CSSAnimationProperties = {
  animationName: { from: { opacity: 1 }, to: { opacity: 0.45 } },
  animationDuration: 800,
  animationTimingFunction: 'ease-in-out',
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
};
