/*
 * Moves a pointer over the replayed page to where a step acted, and lets a ripple spread there if
 * the step pressed. Three shared values drive it: two for the place and one for the ripple, which
 * waits until the glide is over. With reduced motion, the pointer jumps and there is no ripple.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { easeOut, REDUCED_MOTION } from '#/design/motion/motion';
import { colors } from '#/design/theme';
import { PointerArrow } from '#/features/remote-browser/PointerArrow';

interface ReplayCursorProps {
  /** The step that it belongs to. */
  callId: string;
  /** Where it goes, in points. */
  aim: { x: number; y: number };
  page: { width: number; height: number };
  /** It presses there. */
  presses: boolean;
}

/** How long the pointer is on its way. */
export const GLIDE_MS = 520;
const GLIDE = { duration: GLIDE_MS, easing: easeOut };
const RIPPLE_SIZE = 36;

/** Shows where a step acted on the page. */
export function ReplayCursor({ callId, aim, page, presses }: ReplayCursorProps) {
  // Only the first render uses these starting points: on a page of 300 by 200, the pointer sets
  // out from 186, 140.
  const x = useSharedValue(0.62 * page.width);
  const y = useSharedValue(0.7 * page.height);
  const ripple = useSharedValue(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each step moves it, also to where it is already.
  useEffect(() => {
    x.value = REDUCED_MOTION ? aim.x : withTiming(aim.x, GLIDE);
    y.value = REDUCED_MOTION ? aim.y : withTiming(aim.y, GLIDE);
    // The jump back to 0 goes unseen, as the ripple is transparent at both ends.
    const spread = withSequence(withTiming(1, { duration: 400 }), withTiming(0, { duration: 0 }));
    // Setting plain 0 also stops a ripple left over from the step before.
    ripple.value = presses && !REDUCED_MOTION ? withDelay(GLIDE_MS, spread) : 0;
  }, [callId, aim.x, aim.y, presses, x, y, ripple]);

  const place = useAnimatedStyle(() => ({ transform: [{ translateX: x.value }, { translateY: y.value }] }));
  // At 0.25 the ring has an opacity of 0.75 and a scale of 0.525. It fades out at 1.2 times its
  // size.
  const spreading = useAnimatedStyle(() => ({
    opacity: ripple.value > 0 ? 1 - ripple.value : 0,
    transform: [{ scale: 0.3 + 0.9 * ripple.value }],
  }));
  return (
    <Animated.View style={[styles.cursor, place]}>
      <Animated.View
        style={[styles.ripple, { borderColor: colors.accent, backgroundColor: colors.accentSoft }, spreading]}
      />
      <View style={styles.arrow}>
        <PointerArrow width={22} height={24} />
      </View>
    </Animated.View>
  );
}

/**
 * The cursor itself has no size, so its translation is exactly the aim, and the ripple is centred
 * on it by half its width.
 */
const styles = StyleSheet.create({
  cursor: { position: 'absolute', left: 0, top: 0, width: 0, height: 0 },
  arrow: { position: 'absolute', left: -3, top: -2.5 },
  ripple: {
    position: 'absolute',
    left: -RIPPLE_SIZE / 2,
    top: -RIPPLE_SIZE / 2,
    width: RIPPLE_SIZE,
    height: RIPPLE_SIZE,
    borderRadius: RIPPLE_SIZE / 2,
    borderWidth: 2,
  },
});
