/*
 * Layers the mascot over a glow and moves both from three sources: the state, the loudness and the
 * beat. The state picks the pose and the breathing rhythm and sets off a pop on 'done' or a shake
 * on 'error'. Shared values carry loudness, pop, shake and pulse into the animated styles, so
 * their changes move the views without a new render. With reduced motion the breathing, pop, shake
 * and pulse stay still.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cubicBezier,
  Reanimated3DefaultSpringConfig,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { easeOut, REDUCED_MOTION } from '#/design/motion/motion';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import type { MascotPose } from './mascot';
import { PrismGlow } from './PrismGlow';
import { Ruvo } from './Ruvo';

export type FaceState = 'idle' | 'listening' | 'thinking' | 'speaking' | 'done' | 'error';

export const FACE_POSES: Record<FaceState, MascotPose> = {
  idle: 'hello2',
  listening: 'music',
  thinking: 'idea',
  speaking: 'chat',
  done: 'approve',
  error: 'peek',
};

/** One breath in or out, and how bright the glow is between breaths. It runs without the app's help, for hours. */
const breath = (duration: number, glow: number) =>
  ({
    opacity: glow,
    animationName: {
      from: { opacity: glow, transform: [{ scale: 1 }] },
      to: { opacity: Math.min(1, glow + 0.3), transform: [{ scale: 1.04 }] },
    },
    animationDuration: duration,
    animationTimingFunction: cubicBezier(0.37, 0, 0.63, 1),
    animationIterationCount: 'infinite',
    animationDirection: 'alternate',
  }) as const;

/**
 * The glow's upper end is capped at 1: thinking goes from 0.8 to 1, not to 1.1. States without an
 * entry fall back to `CALM`, which goes from 0.6 to 0.9.
 */
const BREATHS: Partial<Record<FaceState, ReturnType<typeof breath>>> = {
  thinking: breath(2400, 0.8),
  listening: breath(1800, 0.75),
};
const CALM = breath(4000, 0.6);

interface AssistantFaceProps {
  state: FaceState;
  /** The side of its square box. */
  size?: number;
  /** How loud the microphone hears the user, from 0 to 1. */
  level?: SharedValue<number>;
  /** Each new number but 0 makes one pulse. */
  beat?: number;
  /** In place of the state's own pose. */
  pose?: MascotPose;
  testID?: string;
}

/** The assistant's face: the mascot before a breathing glow, both moved by what it does and hears. */
export function AssistantFace({ state, size = 150, level, beat = 0, pose, testID }: AssistantFaceProps) {
  const breathing = BREATHS[state] ?? CALM;
  // Breathing repeats without end, so it is paused while the screen isn't focused.
  const animationPlayState = useScreenFocused() ? 'running' : 'paused';
  const pop = usePop(state);
  const shake = useShake(state);
  const pulse = usePulse(beat);
  // Created even when `level` is given, because hooks must run in the same order on each render.
  const silence = useSharedValue(0);
  const loudness = level ?? silence;

  // The glow reacts more strongly than the mascot: at loudness 0.5 without a pulse it grows to
  // 1.1, the mascot only to 1.02.
  const glowing = useAnimatedStyle(() => ({
    transform: [{ scale: 1 + 0.2 * loudness.value + 0.05 * pulse.value }],
  }));
  const moving = useAnimatedStyle(() => ({
    transform: [
      { translateX: 8 * shake.value },
      { scale: pop.value * (1 + 0.04 * loudness.value + 0.02 * pulse.value) },
    ],
  }));

  // The glow sits in two nested views because each sets its own transform. On a single view the
  // scale for loudness and the scale for breathing would replace each other.
  return (
    <View
      testID={testID}
      accessible
      role="img"
      aria-label={`Ruvo, ${state}`}
      style={[styles.box, { width: size, height: size }]}
    >
      <Animated.View style={[StyleSheet.absoluteFill, glowing]}>
        <Animated.View
          style={REDUCED_MOTION ? { opacity: breathing.opacity } : { ...breathing, animationPlayState }}
        >
          <PrismGlow size={size} />
        </Animated.View>
      </Animated.View>
      <Animated.View style={moving}>
        <Ruvo pose={pose ?? FACE_POSES[state]} size={size * 0.78} float />
      </Animated.View>
    </View>
  );
}

function usePop(state: FaceState) {
  const pop = useSharedValue(1);
  useEffect(() => {
    // Runs on mount and when the state changes, so a second pop needs another state in between.
    if (state !== 'done' || REDUCED_MOTION) return;
    pop.value = withSequence(
      withTiming(1.07, { duration: 160, easing: easeOut }),
      withSpring(1, { ...Reanimated3DefaultSpringConfig, damping: 9 }),
    );
  }, [pop, state]);
  return pop;
}

function useShake(state: FaceState) {
  const shake = useSharedValue(0);
  useEffect(() => {
    if (state !== 'error' || REDUCED_MOTION) return;
    // Multiplied by 8 in the style: 8 points left, 8 right, 4.8 left and back to rest, in 250 ms.
    // It has to end at 0, or the mascot would stay off centre.
    shake.value = withSequence(
      withTiming(-1, { duration: 50 }),
      withTiming(1, { duration: 70 }),
      withTiming(-0.6, { duration: 70 }),
      withTiming(0, { duration: 60 }),
    );
  }, [shake, state]);
  return shake;
}

function usePulse(beat: number) {
  const pulse = useSharedValue(0);
  useEffect(() => {
    // A beat that repeats the last number sets off nothing, so callers should count up.
    if (beat === 0 || REDUCED_MOTION) return;
    pulse.value = withSequence(withTiming(1, { duration: 90 }), withTiming(0, { duration: 260 }));
  }, [pulse, beat]);
  return pulse;
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center' },
});
