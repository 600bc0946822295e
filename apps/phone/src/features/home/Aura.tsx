/*
 * Draws a glow of blurred coloured circles, centred in its parent. Two layers of the same lights
 * turn in opposite directions: a slow one that stays visible, and a brisk one that fades in when
 * lively. Loudness scales both together, and with reduced motion they neither turn nor swell.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import Svg, { Circle, RadialGradient, Stop } from 'react-native-svg';
import { fade } from '#/design/motion/entrances';
import { DURATION, REDUCED_MOTION } from '#/design/motion/motion';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { TRANSITION } from '#/design/motion/transition';
import { colors, isDark } from '#/design/theme';

interface AuraProps {
  size: number;
  /** Ruvo listens, thinks or speaks. */
  lively: boolean;
  /** How loud somebody speaks, from 0 to 1. */
  level: SharedValue<number>;
}

/** The light in which Ruvo sits: it turns slowly, wakes up with Ruvo, and swells with a voice. */
export function Aura({ size, lively, level }: AuraProps) {
  // Silence leaves the size as it is, a level of 0.5 gives 1.11 and full loudness 1.22.
  const swelling = useAnimatedStyle(() => ({ transform: [{ scale: 1 + 0.22 * level.value }] }));
  // The place style puts the top and start edges at the parent's middle, and the negative margin
  // pulls the box back by half: 150 for a size of 300.
  return (
    <Animated.View
      aria-hidden
      entering={fade(DURATION.hero)}
      style={[styles.place, { width: size, height: size, margin: -size / 2 }]}
    >
      <Animated.View style={!REDUCED_MOTION && swelling}>
        <Lights size={size} turn={SLOWLY} count={4} opacity={lively ? 1 : 0.6} />
        <View style={styles.over}>
          <Lights size={size} turn={BRISKLY} count={2} opacity={lively ? 0.8 : 0} />
        </View>
      </Animated.View>
    </Animated.View>
  );
}

/** Where each of the lights is, in a box of 2 by 2. */
const PLACES = [
  [0.72, 0.8],
  [1.28, 0.76],
  [1.22, 1.26],
  [0.76, 1.24],
] as const;

interface LightsProps {
  size: number;
  turn: Turn;
  /** Those that follow each other fastest are the first two: more colours would blend into grey. */
  count: number;
  /**
   * At 0 the layer stays mounted, so that it can fade in again, but its turning is paused.
   */
  opacity: number;
}

function Lights({ size, turn, count, opacity }: LightsProps) {
  // The hook has to stay on the left: behind the opacity check it would be skipped in some
  // renders, which React forbids.
  const animationPlayState = useScreenFocused() && opacity > 0 ? 'running' : 'paused';
  // Fading and turning sit on separate views. Circle and gradient are paired by index, so the
  // prism needs at least as many colours as there are circles.
  return (
    <Animated.View style={[{ opacity }, TRANSITION]}>
      <Animated.View style={!REDUCED_MOTION && { ...turn, animationPlayState }}>
        <Svg width={size} height={size} viewBox="0 0 2 2">
          {colors.prism.map((color, index) => (
            <RadialGradient key={color} id={`aura${index}`} cx="0.5" cy="0.5" r="0.5">
              <Stop offset={0} stopColor={color} stopOpacity={isDark ? 0.3 : 0.34} />
              <Stop offset={0.45} stopColor={color} stopOpacity={isDark ? 0.12 : 0.14} />
              <Stop offset={1} stopColor={color} stopOpacity={0} />
            </RadialGradient>
          ))}
          {PLACES.slice(0, count).map(([x, y], index) => (
            <Circle key={x} cx={x} cy={y} r={0.7} fill={`url(#aura${index})`} />
          ))}
        </Svg>
      </Animated.View>
    </Animated.View>
  );
}

/**
 * Constant speed and a full round let the end meet the start without a jump.
 */
const turn = (seconds: number, to: string) =>
  ({
    animationName: { from: { transform: [{ rotate: '0deg' }] }, to: { transform: [{ rotate: to }] } },
    animationDuration: seconds * 1000,
    animationTimingFunction: 'linear',
    animationIterationCount: 'infinite',
  }) as const;

type Turn = ReturnType<typeof turn>;

/**
 * A round takes 48 seconds here, 7.5 degrees a second; the brisk one does 40 the other way.
 */
const SLOWLY = turn(48, '360deg');
const BRISKLY = turn(9, '-360deg');

const styles = StyleSheet.create({
  place: { position: 'absolute', top: '50%', start: '50%', pointerEvents: 'none' },
  over: StyleSheet.absoluteFill,
});
