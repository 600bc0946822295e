import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { easeOut } from '#/design/motion/motion';
import { colors } from '#/design/theme';

const LOADING = { duration: 2400, easing: easeOut };

/** The line along the top of a page that is being opened. How long it takes nobody knows, so it never quite arrives. */
export function LoadBar() {
  const share = useSharedValue(0);
  useEffect(() => {
    share.value = withTiming(0.85, LOADING);
  }, [share]);
  const growing = useAnimatedStyle(() => ({ width: `${100 * share.value}%` }));
  return <Animated.View aria-hidden style={[styles.line, { backgroundColor: colors.accent }, growing]} />;
}

const styles = StyleSheet.create({ line: { position: 'absolute', top: 0, left: 0, height: 2 } });
