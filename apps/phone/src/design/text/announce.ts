import { AccessibilityInfo } from 'react-native';
import { textOf, type Words } from './verbatim';

/** Makes the screen reader, if one is on, speak at once. */
export function announce(words: Words) {
  try {
    AccessibilityInfo.announceForAccessibility(textOf(words));
  } catch {
    // No screen reader is there to hear it.
  }
}
