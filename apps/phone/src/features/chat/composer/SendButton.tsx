import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Glyph } from '#/design/icons/Glyph';
import { REDUCED_MOTION, SPRING } from '#/design/motion/motion';
import { motionScale } from '#/design/motion/motion-scale';
import { TRANSITION } from '#/design/motion/transition';
import { colors, height } from '#/design/theme';
import { themed } from '#/design/themed';

interface SendButtonProps {
  /** It stops the reply. */
  stops: boolean;
  /** A reply runs, and what is sent now waits for its end. */
  waits: boolean;
  disabled: boolean;
  onPress: () => void;
  /** In place of that, where somebody may hold it to speak. */
  onHold?: () => void;
}

/** Sends the message, or stops the reply. It shows which, and whether it can. */
export function SendButton({ stops, waits, disabled, onPress, onHold }: SendButtonProps) {
  const stopping = useSharedValue(stops ? 1 : 0);
  useEffect(() => {
    const end = stops ? 1 : 0;
    stopping.value = REDUCED_MOTION ? end : withSpring(end, SPRING.pop);
  }, [stops, stopping]);
  const arrow = useAnimatedStyle(() => ({
    opacity: 1 - stopping.value,
    transform: [{ scale: 1 - 0.4 * stopping.value }],
  }));
  const square = useAnimatedStyle(() => ({
    opacity: stopping.value,
    transform: [{ scale: 0.6 + 0.4 * stopping.value }],
  }));
  return (
    <Press
      // In a browser, a finger that came down before it stopped anything would stop the reply when it leaves.
      key={onHold && stops ? 'stop' : 'send'}
      disabled={disabled}
      dim={false}
      // Sending has a tick of its own.
      haptic={stops}
      scale={motionScale.pressScaleRound}
      hitSlop={hitSlopFor(height.chip)}
      accessibilityLabel={stops ? 'Stop' : 'Send'}
      accessibilityHint={waits && !stops ? 'Will send when Ruvo is done' : undefined}
      onPress={onPress}
      onLongPress={stops ? onHold : undefined}
      style={styles.button}
    >
      <Animated.View style={[styles.fill, { opacity: disabled ? 0 : 1 }, TRANSITION]} />
      <Animated.View style={arrow}>
        <Glyph name="up" size={18} color={disabled ? colors.textFaint : colors.accentText} stroke={2.2} />
      </Animated.View>
      <Animated.View style={[styles.over, square]}>
        <View style={styles.square} />
      </Animated.View>
    </Press>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    button: {
      width: height.chip,
      height: height.chip,
      borderRadius: height.chip / 2,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.hover,
    },
    fill: { ...StyleSheet.absoluteFill, borderRadius: height.chip / 2, backgroundColor: colors.accent },
    over: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
    square: { width: 11, height: 11, borderRadius: 3, backgroundColor: colors.accentText },
  }),
);
