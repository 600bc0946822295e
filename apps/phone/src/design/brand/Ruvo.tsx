import { Image, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import Animated, { cubicBezier, FadeIn, FadeOut } from 'react-native-reanimated';
import { motion, REDUCED_MOTION } from '#/design/motion/motion';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { isDark } from '#/design/theme';
import { type MascotPose, mascotFor } from './mascot';

interface RuvoProps {
  pose?: MascotPose;
  /** The side of its square box. */
  size?: number;
  /** Whether it hovers gently while its screen is in front. */
  float?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The mascot. A new pose or scheme fades in over the old one. */
export function Ruvo({ pose = 'hello2', size = 96, float = false, style }: RuvoProps) {
  const focused = useScreenFocused();
  const hovering = { ...HOVER, animationPlayState: float && focused ? 'running' : 'paused' } as const;
  return (
    <Animated.View
      accessibilityIgnoresInvertColors
      style={[{ width: size, height: size }, !REDUCED_MOTION && hovering, style]}
    >
      <Animated.View
        key={`${pose} ${isDark}`}
        entering={motion(FadeIn.duration(260))}
        exiting={motion(FadeOut.duration(180))}
        style={StyleSheet.absoluteFill}
      >
        <Image
          source={mascotFor(pose)}
          resizeMode="contain"
          fadeDuration={0}
          style={{ width: size, height: size }}
        />
      </Animated.View>
    </Animated.View>
  );
}

const HOVER = {
  animationName: { from: { transform: [{ translateY: 0 }] }, to: { transform: [{ translateY: -3.5 }] } },
  animationDuration: 3000,
  animationTimingFunction: cubicBezier(0.37, 0, 0.63, 1),
  animationIterationCount: 'infinite',
  animationDirection: 'alternate',
} as const;
