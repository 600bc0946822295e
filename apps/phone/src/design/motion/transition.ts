import { type CSSTransitionProperties, cubicBezier } from 'react-native-reanimated';
import { DURATION, EASE, motion } from './motion';

/** Part of an animated view's style: eases every change of its opacity and transform. */
export const TRANSITION = motion<CSSTransitionProperties>({
  transitionProperty: ['opacity', 'transform'],
  transitionDuration: DURATION.base,
  transitionTimingFunction: cubicBezier(...EASE),
});
