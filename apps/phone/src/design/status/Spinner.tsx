/*
 * Turns a short arc over a faint full circle. The whole view rotates, not the arc, so the drawing
 * itself stays the same from frame to frame.
 */
import Animated, { type CSSAnimationProperties } from 'react-native-reanimated';
import Svg, { Circle } from 'react-native-svg';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { textOf, type Words } from '#/design/text/verbatim';

interface SpinnerProps {
  color: string;
  size?: number;
  label?: Words;
}

/** Shows that something is at work. It turns only on the screen in front, and never under reduced motion. */
export function Spinner({ color, size = 20, label = 'Working' }: SpinnerProps) {
  // Out of focus the turn is paused where it stands and later resumes from that angle.
  const playState = useScreenFocused() ? 'running' : 'paused';
  // The drawing is made on a grid of 20 and scaled to `size`, stroke included. Its circle is about
  // 50 round, so a dash of 14 covers some 100 degrees, and the gap of 50 leaves no room for
  // another.
  return (
    <Animated.View
      role="progressbar"
      aria-label={textOf(label)}
      style={[{ width: size, height: size }, !REDUCED_MOTION && [TURNING, { animationPlayState: playState }]]}
    >
      <Svg width={size} height={size} viewBox="0 0 20 20" fill="none">
        <Circle cx={10} cy={10} r={8} stroke={color} strokeWidth={2} opacity={0.2} />
        <Circle
          cx={10}
          cy={10}
          r={8}
          stroke={color}
          strokeWidth={2}
          strokeLinecap="round"
          strokeDasharray="14 50"
        />
      </Svg>
    </Animated.View>
  );
}

/**
 * With linear timing and ends that look alike, the loop has no visible seam.
 */
const TURNING: CSSAnimationProperties = {
  animationName: { from: { transform: [{ rotate: '0deg' }] }, to: { transform: [{ rotate: '360deg' }] } },
  animationDuration: 800,
  animationTimingFunction: 'linear',
  animationIterationCount: 'infinite',
};
