import type { StyleProp, TextStyle } from 'react-native';
import { layoutIsRtl } from '#/platform/locale';
import type { Direction } from './direction';

// A browser aligns each text by its own letters, so that a number in an Arabic list would stand on the left.
const ALONG: Record<Direction, TextStyle> = { ltr: { textAlign: 'left' }, rtl: { textAlign: 'right' } };

// It also frames whatever is written in. The caret says so already, and a field has its own ring.
const UNFRAMED: object = { outlineStyle: 'none' };

/** What every text starts from: it is set along the layout, or in a direction of its own. */
export const textBase = (direction: Direction = layoutIsRtl() ? 'rtl' : 'ltr'): StyleProp<TextStyle> =>
  ALONG[direction];

export const inputBase = (direction?: Direction): StyleProp<TextStyle> => [UNFRAMED, textBase(direction)];
