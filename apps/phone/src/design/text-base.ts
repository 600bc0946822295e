import type { StyleProp, TextStyle } from 'react-native';

/** What every text starts from. Phones need no help. */
export const textBase = (): StyleProp<TextStyle> => undefined;
export const inputBase = textBase;
