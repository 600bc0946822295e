import { useEffect } from 'react';
import { Platform } from 'react-native';
import { announce } from './announce';
import { textOf, verbatim, type Words } from './verbatim';

/** Belongs beside every `aria-live` text. iPhones ignore `aria-live`, so there this announces the text. */
export function useLiveText(words: Words | null | undefined) {
  const text = words && textOf(words);
  useEffect(() => {
    if (text && Platform.OS === 'ios') announce(verbatim(text));
  }, [text]);
}
