import { StyleSheet, View } from 'react-native';
import Animated, { cubicBezier } from 'react-native-reanimated';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { colors } from '#/design/theme';
import { PrismBar } from './PrismBar';

const SHARE = 0.6;

/** Progress without a measure: a bar in the brand's colours sweeps over a thin track. */
export function PrismTrack({ width = 120 }: { width?: number }) {
  const focused = useScreenFocused();
  const sweep = {
    animationName: {
      from: { transform: [{ translateX: -SHARE * width }] },
      to: { transform: [{ translateX: width }] },
    },
    animationDuration: 1400,
    animationTimingFunction: cubicBezier(0.65, 0, 0.35, 1),
    animationIterationCount: 'infinite',
    animationPlayState: focused ? 'running' : 'paused',
  } as const;
  return (
    <View style={[styles.track, { width, backgroundColor: colors.line }]}>
      {!REDUCED_MOTION && (
        <Animated.View style={[styles.bar, sweep]}>
          <PrismBar width={SHARE * width} />
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // The sweep runs from left to right in every language.
  track: { height: 2, borderRadius: 1, overflow: 'hidden', direction: 'ltr' },
  bar: { position: 'absolute', left: 0 },
});
