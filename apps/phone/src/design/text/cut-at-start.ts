import { Platform } from 'react-native';
import { layoutIsRtl } from '#/platform/locale';

/**
 * For one line that loses its beginning where it is too long (`ellipsizeMode="head"`), and stands between U+2066 and
 * U+2069. Browsers only cut off the end, which is on the left of a text that runs from the right.
 */
export const cutAtStart = () =>
  Platform.OS === 'web' &&
  ({ writingDirection: 'rtl', textAlign: layoutIsRtl() ? 'right' : 'left' } as const);
