/*
 * Draws a bar whose fill covers the given share of its track in the colour of its tone, and
 * reports the share to screen readers as a whole percentage.
 */
import { StyleSheet, View } from 'react-native';
import Animated, {
  type CSSAnimationProperties,
  type CSSTransitionProperties,
  cubicBezier,
} from 'react-native-reanimated';
import { DURATION, EASE, motion } from '#/design/motion/motion';
import { OWN_COLORS } from '#/design/styles';
import { textOf } from '#/design/text/verbatim';
import { colors, radius } from '#/design/theme';

/**
 * Holds names of theme colours, which are looked up at each render.
 */
const FILLS = { danger: 'danger', warn: 'warning', accent: 'accent' } as const;

interface MeterProps {
  /**
   * Not drawn: only screen readers get it.
   */
  label: string;
  /** The used share, from 0 to 1. */
  value: number;
  tone: keyof typeof FILLS;
}

/** Grows from nothing to its value, and from there to each new one. */
export const Meter = ({ label, value, tone }: MeterProps) => (
  <View
    accessible
    role="progressbar"
    aria-label={textOf(label)}
    aria-valuemin={0}
    aria-valuemax={100}
    aria-valuenow={Math.round(value * 100)}
    style={[styles.track, { backgroundColor: colors.hover }]}
  >
    <Animated.View
      style={[styles.fill, { width: `${value * 100}%`, backgroundColor: colors[FILLS[tone]] }, GROWING]}
    />
  </View>
);

/**
 * With no `to`, the animation ends at the element's own width, so it needn't know the value. The
 * transition handles later changes, such as from 20% to 50%.
 */
const GROWING = motion<CSSAnimationProperties & CSSTransitionProperties>({
  animationName: { from: { width: '0%' } },
  animationDuration: DURATION.hero,
  animationTimingFunction: cubicBezier(...EASE),
  transitionProperty: 'width',
  transitionDuration: DURATION.hero,
  transitionTimingFunction: cubicBezier(...EASE),
});

/**
 * The track clips its fill to the rounded ends.
 */
const styles = StyleSheet.create({
  track: { height: 6, marginVertical: 8, borderRadius: radius.full, overflow: 'hidden', ...OWN_COLORS },
  fill: { height: '100%', borderRadius: radius.full },
});
