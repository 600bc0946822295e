import { Platform } from 'react-native';

/**
 * For what others write: in browsers, stacked accents paint as far above and below their line as they like. Phones cut
 * them off by themselves. The ring around what has the focus keeps its room.
 */
export const CONTAINED: object | false = Platform.OS === 'web' && {
  overflow: 'clip',
  overflowClipMargin: '4px',
};
