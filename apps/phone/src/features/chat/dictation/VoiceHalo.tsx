/*
 * Draws two discs of the same colour behind a button's icon: one follows the voice level, the
 * other fades in and keeps its size, so the button stays filled in silence.
 */
import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { fade } from '#/design/motion/entrances';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { colors, radius } from '#/design/theme';

interface VoiceHaloProps {
  level: SharedValue<number>;
  color?: string;
}

/** Fills the round button in which it stands, and swells with the voice that is heard. */
export function VoiceHalo({ level, color = colors.dangerSoft }: VoiceHaloProps) {
  // Silence gives a scale of 1, hidden under the still disc, and full level 1.45.
  const swelling = useAnimatedStyle(() => ({ transform: [{ scale: 1 + 0.45 * level.value }] }));
  return (
    <>
      <Animated.View style={[styles.halo, { backgroundColor: color }, !REDUCED_MOTION && swelling]} />
      <Animated.View entering={fade()} style={[styles.halo, { backgroundColor: color }]} />
    </>
  );
}

const styles = StyleSheet.create({ halo: { ...StyleSheet.absoluteFill, borderRadius: radius.full } });
