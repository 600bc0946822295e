import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { fade } from '#/design/motion/entrances';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { colors, radius } from '#/design/theme';
import { themed } from '#/design/themed';

/** Fills the round button in which it stands, and swells with the voice that is heard. */
export function VoiceHalo({ level }: { level: SharedValue<number> }) {
  const swelling = useAnimatedStyle(() => ({ transform: [{ scale: 1 + 0.45 * level.value }] }));
  return (
    <>
      <Animated.View style={[styles.halo, !REDUCED_MOTION && swelling]} />
      <Animated.View entering={fade()} style={styles.halo} />
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    halo: { ...StyleSheet.absoluteFill, borderRadius: radius.full, backgroundColor: colors.dangerSoft },
  }),
);
