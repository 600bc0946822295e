import { LayoutAnimation } from 'react-native';
import { REDUCED_MOTION } from './motion';

/** Call just before a change that adds, removes or moves rows: the next layout eases into place. */
export function easeLayout(duration = 240) {
  if (REDUCED_MOTION) return;
  const { easeInEaseOut } = LayoutAnimation.Types;
  const appear = { type: easeInEaseOut, property: LayoutAnimation.Properties.opacity, duration };
  LayoutAnimation.configureNext({
    duration,
    create: appear,
    update: { type: easeInEaseOut, duration },
    delete: appear,
  });
}
