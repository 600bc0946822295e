import type { StyleProp, TextStyle } from 'react-native';
import { layoutIsRtl } from '#/platform/locale';
import type { Direction } from './direction';

/** What every text starts from. A phone sets it along the layout, where "right" means the end. */
export const textBase = (direction?: Direction): StyleProp<TextStyle> =>
  direction && (direction === 'rtl') !== layoutIsRtl() && { textAlign: 'right' };

/** For texts that begin where the line does, whichever way they run: they stand in a column. */
export const startBase = (): TextStyle => ({ textAlign: 'left' });

/** For texts that end where the line does. */
export const endBase = (): TextStyle => ({ textAlign: 'right' });

export const inputBase = textBase;

export const centredBase = (_mostLines: number | undefined): StyleProp<TextStyle> => undefined;
