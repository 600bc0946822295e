import { StyleSheet } from 'react-native';
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withSpring,
} from 'react-native-reanimated';
import { Target } from '#/design/buttons/Target';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { CheckCircle } from '#/design/icons/CheckCircle';
import { REDUCED_MOTION } from '#/design/motion/motion';
import type { Words } from '#/design/text/verbatim';

/**
 * Sets the circle, the touch area around it and the corner radius together, so they stay in step.
 */
const SIZE = 22;

interface CheckProps {
  done: boolean;
  label: Words;
  onPress: () => void;
}

/** The box of a todo, which pops as it is checked. */
export function Check({ done, label, onPress }: CheckProps) {
  const scale = useSharedValue(1);
  const pop = useAnimatedStyle(() => ({ transform: [{ scale: scale.value }] }));
  return (
    <Target
      role="checkbox"
      label={label}
      checked={done}
      hitSlop={hitSlopFor(SIZE)}
      onPress={() => {
        // At this point "done" is still the state before the press, so the bounce plays on
        // checking and not on unchecking, and is left out under reduced motion.
        if (!done && !REDUCED_MOTION) {
          scale.value = withSequence(
            withSpring(1.25, { damping: 8, stiffness: 420 }),
            withSpring(1, { damping: 12, stiffness: 300 }),
          );
        }
        // Runs in either case, without waiting for the animation.
        onPress();
      }}
      style={styles.target}
    >
      <Animated.View style={pop}>
        <CheckCircle done={done} size={SIZE} />
      </Animated.View>
    </Target>
  );
}

const styles = StyleSheet.create({ target: { borderRadius: SIZE / 2 } });
