import { StyleSheet, View } from 'react-native';
import Animated, { type CSSTransitionProperties } from 'react-native-reanimated';
import { DURATION, motion } from '#/design/motion/motion';
import { OWN_COLORS } from '#/design/styles';
import { textOf, type Words } from '#/design/text/verbatim';
import { colors, radius } from '#/design/theme';

interface ProgressBarProps {
  /** From 0 to 1. */
  share: number;
  color?: string;
  height?: number;
  /** What has come how far, for screen readers. Without it they hear nothing: the text beside it tells. */
  label?: Words;
}

/** A thin bar, filled up to `share` of its width. */
export function ProgressBar({ share, color = colors.accent, height = 4, label }: ProgressBarProps) {
  const percent = Math.round(100 * Math.min(1, Math.max(0, share)));
  const heard = label
    ? {
        role: 'progressbar' as const,
        'aria-label': textOf(label),
        'aria-valuemin': 0,
        'aria-valuemax': 100,
        'aria-valuenow': percent,
      }
    : { 'aria-hidden': true };
  return (
    <View
      {...heard}
      accessible={label !== undefined}
      style={[styles.track, { height, backgroundColor: colors.hover }]}
    >
      <Animated.View style={[styles.fill, { width: `${percent}%`, backgroundColor: color }, GROWING]} />
    </View>
  );
}

const GROWING = motion<CSSTransitionProperties>({
  transitionProperty: 'width',
  transitionDuration: DURATION.base,
});

const styles = StyleSheet.create({
  track: { flexGrow: 1, flexShrink: 1, borderRadius: radius.full, overflow: 'hidden', ...OWN_COLORS },
  fill: { height: '100%', borderRadius: radius.full },
});
