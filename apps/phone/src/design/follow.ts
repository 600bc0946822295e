import { type CSSTransitionProperties, cubicBezier } from 'react-native-reanimated';
import { DURATION, EASE, motion } from './motion';

/** In an animated view's style: a new opacity or place is reached gently, at once under reduced motion. */
export const FOLLOW = motion<CSSTransitionProperties>({
  transitionProperty: ['opacity', 'transform'],
  transitionDuration: DURATION.base,
  transitionTimingFunction: cubicBezier(...EASE),
});
