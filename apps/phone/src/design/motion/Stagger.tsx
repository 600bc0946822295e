import { type PropsWithChildren, useState } from 'react';
import { Platform, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { type CSSAnimationProperties, cubicBezier } from 'react-native-reanimated';
import { DURATION, EASE, REDUCED_MOTION, staggerDelay } from './motion';

interface StaggerProps extends PropsWithChildren {
  /** The item's position in its list. */
  i?: number;
  style?: StyleProp<ViewStyle>;
}

/** Lets the items of a list come in one shortly after the other. */
export function Stagger({ i = 0, style, children }: StaggerProps) {
  // An item that moves later doesn't come in again.
  const [animationDelay] = useState(() => staggerDelay(i));
  return (
    <Animated.View style={[style, !REDUCED_MOTION && [COMING_IN, { animationDelay }]]}>
      {children}
    </Animated.View>
  );
}

/** A browser doesn't hold the place of what has just moved when something above it leaves. There it only fades in. */
const RISES = Platform.OS !== 'web';

const COMING_IN: CSSAnimationProperties = {
  animationName: {
    from: { opacity: 0, ...(RISES && { transform: [{ translateY: 8 }] }) },
    to: { opacity: 1, ...(RISES && { transform: [{ translateY: 0 }] }) },
  },
  animationDuration: DURATION.slow,
  animationTimingFunction: cubicBezier(...EASE),
  animationFillMode: 'backwards',
};
