import type { StyleProp, TextStyle } from 'react-native';
import { UNFRAMED } from '#/design/styles';
import { layoutIsRtl } from '#/platform/locale';
import type { Direction } from './direction';

// A browser aligns each text by its own letters, so that a number in an Arabic list would stand on the left.
const ALONG: Record<Direction, TextStyle> = { ltr: { textAlign: 'left' }, rtl: { textAlign: 'right' } };

/** For texts that begin where the line does, whichever way they run: they stand in a column. */
export const startBase = () => ALONG[layoutIsRtl() ? 'rtl' : 'ltr'];

/** For texts that end where the line does. */
export const endBase = () => ALONG[layoutIsRtl() ? 'ltr' : 'rtl'];

// What doesn't fit into a field of one line ends in "…", as it does on phones.
const SHORTENED: object = { textOverflow: 'ellipsis' };

// Browsers would rather let a long word out of its card than break it.
const WITHIN: TextStyle = { maxWidth: '100%' };

/** What every text starts from: it is set along the layout, or in a direction of its own. */
export const textBase = (direction: Direction = layoutIsRtl() ? 'rtl' : 'ltr'): StyleProp<TextStyle> => [
  ALONG[direction],
  WITHIN,
];

// Browsers put the "…" behind the last line without moving it, so that it may end beyond the text's own box.
const ROOM_AT_ENDS: object = {
  paddingInline: '0.5em',
  marginInline: '-0.5em',
  maxWidth: 'calc(100% + 1em)',
};

/** For centred texts: lines of like length. */
export const centredBase = (mostLines = 0): StyleProp<TextStyle> => [
  { textWrapStyle: 'balance' } as object,
  mostLines > 1 && ROOM_AT_ENDS,
];

export const inputBase = (direction?: Direction): StyleProp<TextStyle> => [
  // The caret says already that something is written here, and a field has its own ring.
  UNFRAMED,
  SHORTENED,
  textBase(direction),
];
