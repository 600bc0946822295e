import type { StyleProp, TextStyle } from 'react-native';
import { layoutIsRtl } from '#/platform/locale';

// A browser aligns each text by its own letters, so that a number in an Arabic list would stand on the left.
const TOWARDS_START: TextStyle = { textAlign: 'right' };

// It also frames whatever is written in. The caret says so already, and a field has its own ring.
const UNFRAMED: object = { outlineStyle: 'none' };

/** What every text starts from. */
export const textBase = (): StyleProp<TextStyle> => layoutIsRtl() && TOWARDS_START;
export const inputBase = (): StyleProp<TextStyle> => [UNFRAMED, textBase()];
