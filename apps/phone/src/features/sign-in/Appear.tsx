import type { PropsWithChildren } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, { type CSSAnimationProperties } from 'react-native-reanimated';
import { DURATION, motion } from '#/design/motion/motion';

interface AppearProps extends PropsWithChildren {
  style?: StyleProp<ViewStyle>;
}

/**
 * Fades its content in, again with every new key. It is there faintly from the start: what takes the place of something
 * alike must not leave it empty. A field in it may take the focus at once.
 */
export const Appear = ({ style, children }: AppearProps) => (
  <Animated.View style={[style, FADING]}>{children}</Animated.View>
);

const FADING = motion<CSSAnimationProperties>({
  animationName: { from: { opacity: 0.3 }, to: { opacity: 1 } },
  animationDuration: DURATION.base,
});
