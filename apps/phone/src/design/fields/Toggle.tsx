/*
 * Draws a switch whose knob and track colour both follow one shared `position`, from 0 for off to
 * 1 for on. A press only asks the owner for the opposite value; when `value` changes, the effect
 * springs `position` to its new end.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  interpolateColor,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { SPRING } from '#/design/motion/motion';
import { OWN_COLORS } from '#/design/styles';
import type { Words } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { layoutIsRtl } from '#/platform/locale';

interface ToggleProps {
  value: boolean;
  onValueChange: (value: boolean) => void;
  label: Words;
  hint?: Words;
  disabled?: boolean;
  testID?: string;
}

/**
 * The room left for the knob: 48 of track, less 3 of padding on either side and 22 of knob.
 */
const TRAVEL = 20;

/** A switch. It moves only when its owner passes the new value. */
export function Toggle({ value, onValueChange, disabled = false, ...rest }: ToggleProps) {
  // Starts at the end that fits the first value, so a switch that is already on doesn't slide
  // there when it appears.
  const position = useSharedValue(value ? 1 : 0);
  useEffect(() => {
    position.value = withSpring(value ? 1 : 0, SPRING.pop);
  }, [position, value]);

  const off = colors.placeholder;
  const on = colors.accent;
  // `translateX` isn't mirrored with the layout, so from right to left the way has to be turned
  // round by hand.
  const travel = layoutIsRtl() ? -TRAVEL : TRAVEL;
  // A spring can swing past its end. The colour is held between 0 and 1, while the knob may
  // overshoot: at 1.1 it stands at 22 instead of 20.
  const track = useAnimatedStyle(() => ({
    backgroundColor: interpolateColor(Math.min(1, Math.max(0, position.value)), [0, 1], [off, on]),
  }));
  const knob = useAnimatedStyle(() => ({ transform: [{ translateX: travel * position.value }] }));

  return (
    <Target
      {...rest}
      role="switch"
      checked={value}
      disabled={disabled}
      hitSlop={{ top: 8, bottom: 8, left: 4, right: 4 }}
      style={[styles.target, disabled && { opacity: 0.45 }]}
      onPress={() => {
        tap();
        onValueChange(!value);
      }}
    >
      <Animated.View style={[styles.track, track]}>
        <Animated.View style={[styles.knob, knob]} />
      </Animated.View>
    </Target>
  );
}

const styles = StyleSheet.create({
  target: { borderRadius: 14 },
  track: { width: 48, height: 28, borderRadius: 14, padding: 3, ...OWN_COLORS },
  knob: {
    width: 22,
    height: 22,
    borderRadius: 11,
    backgroundColor: '#FFFFFF',
    shadowColor: '#0B0B10',
    shadowOpacity: 0.25,
    shadowRadius: 2,
    shadowOffset: { width: 0, height: 1 },
    elevation: 2,
  },
});
