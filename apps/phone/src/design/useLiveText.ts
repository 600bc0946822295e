import { useEffect } from 'react';
import { Platform } from 'react-native';
import { announce } from './announce';
import { textOf, verbatim, type Words } from './verbatim';

/** Goes with every live region that holds a text: an iPhone knows none, so there the text is announced. */
export function useLiveText(words: Words | null | undefined) {
  const text = words && textOf(words);
  useEffect(() => {
    if (text && Platform.OS === 'ios') announce(verbatim(text));
  }, [text]);
}
