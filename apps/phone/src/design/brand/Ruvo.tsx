import { useState } from 'react';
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

/** The mascot. A new pose or scheme fades in over the old one, which stays until the other picture is there. */
export function Ruvo({ pose = 'hello2', size = 96, float = false, style }: RuvoProps) {
  const focused = useScreenFocused();
  const next = { name: `${pose} ${isDark}`, source: mascotFor(pose) };
  const [loaded, setLoaded] = useState(next);
  // Phones have every picture from the start.
  const shown = process.env.EXPO_OS === 'web' ? loaded : next;
  const hovering = { ...HOVER, animationPlayState: float && focused ? 'running' : 'paused' } as const;
  return (
    <Animated.View
      accessibilityIgnoresInvertColors
      style={[{ width: size, height: size }, !REDUCED_MOTION && hovering, style]}
    >
      <Animated.View
        key={shown.name}
        entering={motion(FadeIn.duration(260))}
        exiting={motion(FadeOut.duration(180))}
        style={StyleSheet.absoluteFill}
      >
        <Image
          source={shown.source}
          resizeMode="contain"
          fadeDuration={0}
          style={{ width: size, height: size }}
        />
      </Animated.View>
      {next.name === shown.name ? null : (
        <Image key={next.name} source={next.source} onLoad={() => setLoaded(next)} style={styles.coming} />
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ coming: { position: 'absolute', width: 1, height: 1, opacity: 0 } });

const HOVER = {
  animationName: { from: { transform: [{ translateY: 0 }] }, to: { transform: [{ translateY: -3.5 }] } },
  animationDuration: 3000,
  animationTimingFunction: cubicBezier(0.37, 0, 0.63, 1),
  animationIterationCount: 'infinite',
  animationDirection: 'alternate',
} as const;
