import { Platform } from 'react-native';
import { LinearTransition } from 'react-native-reanimated';
import { DURATION, motion } from './motion';

/** For the `layout` of a card that grows and shrinks. A browser would squeeze its texts meanwhile. */
export const RESIZING = Platform.OS === 'web' ? undefined : motion(LinearTransition.duration(DURATION.base));
