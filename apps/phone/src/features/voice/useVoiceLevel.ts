import { useState } from 'react';
import { useSharedValue, withSequence, withTiming } from 'react-native-reanimated';

/** How loud somebody speaks, from 0 to 1, for what moves with their voice. */
export function useVoiceLevel() {
  const level = useSharedValue(0);
  const [hear] = useState(() => ({
    onLevel(loudness: number) {
      level.value = withTiming(loudness, { duration: 90 });
    },
    /** Not every device tells how loud it is, but words show that somebody speaks. */
    onWords() {
      level.value = withSequence(withTiming(0.6, { duration: 90 }), withTiming(0, { duration: 400 }));
    },
    onEnd() {
      level.value = withTiming(0);
    },
  }));
  return { level, ...hear };
}
