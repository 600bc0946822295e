/*
 * Draws the check outline as a single dash and slides that dash into view after an optional delay.
 * One shared value runs from 0 to 1 and drives the dash offset.
 */
import { useEffect } from 'react';
import Animated, { useAnimatedProps, useSharedValue, withDelay, withTiming } from 'react-native-reanimated';
import Svg, { Path } from 'react-native-svg';
import { DURATION, easeOut, REDUCED_MOTION } from '#/design/motion/motion';
import { colors } from '#/design/theme';
import { outlineOf } from './glyphs';

const DrawnPath = Animated.createAnimatedComponent(Path);
/**
 * Dash and gap are both this long, so the outline must not be longer, or the finished mark would
 * lack its end.
 */
const LENGTH = 22;

interface CheckMarkProps {
  size?: number;
  color?: string;
  stroke?: number;
  delay?: number;
}

/** A check mark that draws itself once. */
export function CheckMark({ size = 16, color = colors.success, stroke = 2.2, delay = 0 }: CheckMarkProps) {
  const drawn = useSharedValue(REDUCED_MOTION ? 1 : 0);
  useEffect(() => {
    drawn.value = withDelay(delay, withTiming(1, { duration: DURATION.slow, easing: easeOut }));
  }, [drawn, delay]);
  // At 0 the offset is 22 and only the gap lies on the path; at 0.5 it is 11, at 1 nothing is
  // hidden.
  const animated = useAnimatedProps(() => ({ strokeDashoffset: LENGTH * (1 - drawn.value) }));
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" fill="none" aria-hidden>
      <DrawnPath
        d={outlineOf('check')}
        stroke={color}
        strokeWidth={stroke}
        strokeLinecap="round"
        strokeLinejoin="round"
        strokeDasharray={LENGTH}
        animatedProps={animated}
      />
    </Svg>
  );
}
