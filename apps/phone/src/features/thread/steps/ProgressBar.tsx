import { StyleSheet, View } from 'react-native';
import Animated, { type CSSTransitionProperties } from 'react-native-reanimated';
import { DURATION, motion } from '#/design/motion/motion';
import { colors, radius } from '#/design/theme';

/** A thin bar, filled up to `share` of its width. It says nothing to a screen reader: the text beside it does. */
export const ProgressBar = ({ share, color = colors.accent }: { share: number; color?: string }) => (
  <View aria-hidden style={[styles.track, { backgroundColor: colors.hover }]}>
    <Animated.View style={[styles.fill, { width: `${100 * share}%`, backgroundColor: color }, GROWING]} />
  </View>
);

const GROWING = motion<CSSTransitionProperties>({
  transitionProperty: 'width',
  transitionDuration: DURATION.base,
});

const styles = StyleSheet.create({
  track: { flexGrow: 1, flexShrink: 1, height: 4, borderRadius: radius.full, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: radius.full },
});
