import { Platform, type ViewProps } from 'react-native';
import { textOf, type Words } from './verbatim';

/** Makes a view one stop for a phone's screen reader, spoken as `label`. Browsers read the texts in it by themselves. */
export const asOne = (label: Words): ViewProps =>
  Platform.OS === 'web' ? {} : { accessible: true, 'aria-label': textOf(label) };
