import {
  Easing,
  Reanimated3DefaultSpringConfig,
  useReducedMotion as reducedMotionAtStart,
} from 'react-native-reanimated';
// Corrects the frame times that browsers report.
import '#/platform/frame-times';
import { motionScale } from './motion-scale';

/** The system's setting as it was at the start. The library's "hook" only returns a constant, so it may run here. */
export const REDUCED_MOTION: boolean = reducedMotionAtStart();

export const DURATION = {
  fast: motionScale.t1,
  base: motionScale.t2,
  slow: motionScale.t3,
  hero: motionScale.t4,
} as const;

export const SPRING = {
  pop: motionScale.spring,
  sheet: motionScale.sheet,
  // The library's present default mass is 4, with which this spring would ring for seconds.
  press: { ...motionScale.press, mass: Reanimated3DefaultSpringConfig.mass },
} as const;

/** The control points of `easeOut`, for animations written as styles. */
export const EASE = motionScale.out;

export const easeOut = Easing.bezier(...EASE);
export const easeIn = Easing.bezier(...motionScale.in);

/** Drops the animation under reduced motion. Every entering, exiting and layout animation passes through here. */
export const motion = <T>(animation: T): T | undefined => (REDUCED_MOTION ? undefined : animation);

export const staggerDelay = (index: number) => Math.min(index, 8) * motionScale.stagger;
