import { Platform, type ViewProps } from 'react-native';
import { textOf, type Words } from './verbatim';

/**
 * Props for a view with several texts: a phone's screen reader stops at it once and speaks `label`. Browsers read the
 * texts one by one, and need no label.
 */
export const spokenAs = (label: Words): ViewProps =>
  Platform.OS === 'web' ? {} : { accessible: true, 'aria-label': textOf(label) };
