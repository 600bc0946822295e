import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  Reanimated3DefaultSpringConfig,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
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

/** How long one breath in or out takes, and how bright the glow is between breaths. */
const BREATHS: Partial<Record<FaceState, { duration: number; glow: number }>> = {
  thinking: { duration: 2400, glow: 0.8 },
  listening: { duration: 1800, glow: 0.75 },
};
const CALM = { duration: 4000, glow: 0.6 };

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
  const { duration, glow } = BREATHS[state] ?? CALM;
  const breath = useBreath(state, duration);
  const pop = usePop(state);
  const shake = useShake(state);
  const pulse = usePulse(beat);
  const silence = useSharedValue(0);
  const loudness = level ?? silence;

  const glowing = useAnimatedStyle(() => ({
    opacity: Math.min(1, glow + 0.3 * breath.value),
    transform: [{ scale: 1 + 0.04 * breath.value + 0.2 * loudness.value + 0.05 * pulse.value }],
  }));
  const moving = useAnimatedStyle(() => ({
    transform: [
      { translateX: 8 * shake.value },
      { scale: pop.value * (1 + 0.04 * loudness.value + 0.02 * pulse.value) },
    ],
  }));

  return (
    <View
      testID={testID}
      accessible
      role="img"
      aria-label={`Ruvo, ${state}`}
      style={[styles.box, { width: size, height: size }]}
    >
      <Animated.View style={[StyleSheet.absoluteFill, glowing]}>
        <PrismGlow size={size} />
      </Animated.View>
      <Animated.View style={moving}>
        <Ruvo pose={pose ?? FACE_POSES[state]} size={size * 0.78} float />
      </Animated.View>
    </View>
  );
}

function useBreath(state: FaceState, duration: number) {
  const breath = useSharedValue(0);
  const focused = useScreenFocused();
  // biome-ignore lint/correctness/useExhaustiveDependencies: every state begins a breath of its own.
  useEffect(() => {
    if (!focused || REDUCED_MOTION) return;
    const leg = (to: number) => withTiming(to, { duration, easing: Easing.inOut(Easing.sin) });
    // First up to the top: a repetition that began there would not move at all.
    breath.value = withSequence(leg(1), withRepeat(leg(0), -1, true));
    return () => cancelAnimation(breath);
  }, [breath, state, duration, focused]);
  return breath;
}

function usePop(state: FaceState) {
  const pop = useSharedValue(1);
  useEffect(() => {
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
    if (beat === 0 || REDUCED_MOTION) return;
    pulse.value = withSequence(withTiming(1, { duration: 90 }), withTiming(0, { duration: 260 }));
  }, [pulse, beat]);
  return pulse;
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center' },
});
