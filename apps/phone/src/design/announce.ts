import { AccessibilityInfo } from 'react-native';
import { textOf, type Words } from './verbatim';

/** Has the screen reader speak at once, where there is one. */
export function announce(words: Words) {
  try {
    AccessibilityInfo.announceForAccessibility(textOf(words));
  } catch {
    // Nobody listens.
  }
}
