import { type PropsWithChildren, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { DURATION, easeIn, easeOut } from '#/design/motion/motion';
import { space } from '#/design/theme';

/** Lets its content unroll and roll up. Closed, there is none. */
export function Collapse({ open, children }: PropsWithChildren<{ open: boolean }>) {
  const [mounted, setMounted] = useState(open);
  if (open && !mounted) setMounted(true);
  const shown = useSharedValue(open ? 1 : 0);
  const height = useSharedValue(0);

  useEffect(() => {
    const leave = () => setMounted(false);
    shown.value = open
      ? withTiming(1, { duration: DURATION.slow, easing: easeOut })
      : withTiming(0, { duration: DURATION.base, easing: easeIn }, (finished) => {
          if (finished) scheduleOnRN(leave);
        });
  }, [open, shown]);

  const reveal = useAnimatedStyle(() => ({
    // Once all of it is shown, it may grow and shrink by itself.
    height: shown.value === 1 ? 'auto' : shown.value * height.value,
    opacity: shown.value,
  }));

  return mounted ? (
    <Animated.View style={[styles.box, reveal]}>
      <View
        onLayout={({ nativeEvent }) => {
          height.value = nativeEvent.layout.height;
        }}
      >
        {children}
      </View>
    </Animated.View>
  ) : null;
}

const styles = StyleSheet.create({
  // What it cuts off lies beyond the content's sides, where there are shadows and the frames of what is pressed.
  box: { overflow: 'hidden', marginHorizontal: -space(2), paddingHorizontal: space(2) },
});
