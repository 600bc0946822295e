/*
 * Draws five bars from two nested views each: the outer one is stretched by the voice level, the
 * inner one breathes by itself, and the two scales multiply. They need separate views because both
 * set a transform, and on one view they would compete for it. With reduced motion both stop, and
 * each bar stands still at its gain.
 */
import { StyleSheet, View } from 'react-native';
import Animated, {
  type CSSAnimationProperties,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { colors } from '#/design/theme';
import { themed } from '#/design/themed';

/** How much each bar makes of a voice. */
const GAINS = [0.45, 0.8, 1, 0.7, 0.5];
/**
 * The scale of a bar in silence. At full level the middle bar reaches 0.35 + 1 = 1.35, and the
 * first 0.35 + 0.45 = 0.8.
 */
const QUIET = 0.35;
const BREATH_MS = 700;

/** A few bars that breathe while the phone listens, and grow with the voice that it hears. */
export const VoiceBars = ({ level }: { level: SharedValue<number> }) => (
  <View aria-hidden style={styles.bars}>
    {GAINS.map((gain, index) => (
      <Bar key={index} level={level} gain={gain} delay={index * -0.4 * BREATH_MS} />
    ))}
  </View>
);

interface BarProps {
  level: SharedValue<number>;
  gain: number;
  delay: number;
}

function Bar({ level, gain, delay }: BarProps) {
  // Nothing breathes on a screen that isn't in front.
  const playState = useScreenFocused() ? 'running' : 'paused';
  const growing = useAnimatedStyle(() => ({ transform: [{ scaleY: QUIET + gain * level.value }] }));
  // The delay is negative, so a bar starts part of the way into its breath: the third one at -560
  // ms. That keeps the bars out of step from the first frame.
  const breathing = { ...BREATH, animationDelay: delay, animationPlayState: playState } as const;
  return (
    <Animated.View style={REDUCED_MOTION ? { transform: [{ scaleY: gain }] } : growing}>
      <Animated.View style={[styles.bar, !REDUCED_MOTION && breathing]} />
    </Animated.View>
  );
}

const BREATH: CSSAnimationProperties = {
  animationName: { from: { transform: [{ scaleY: 0.75 }] }, to: { transform: [{ scaleY: 1.25 }] } },
  animationDuration: BREATH_MS,
  animationTimingFunction: 'ease-in-out',
  animationIterationCount: 'infinite',
  animationDirection: 'alternate',
};

const styles = themed(() =>
  StyleSheet.create({
    bars: { flexDirection: 'row', alignItems: 'center', gap: 2.5, height: 20 },
    bar: { width: 2.5, height: 14, borderRadius: 1.5, backgroundColor: colors.dangerText },
  }),
);
