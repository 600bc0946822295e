import { Platform } from 'react-native';

/** For a view whose turn it isn't: neither fingers, keys nor a screen reader get there. */
export const outOfReach = (away: boolean): object =>
  Platform.OS === 'web'
    ? { 'aria-hidden': away, inert: away }
    : { 'aria-hidden': away, pointerEvents: away ? 'none' : 'auto' };
