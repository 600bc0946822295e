import { AccessibilityInfo } from 'react-native';
import { textOf, type Words } from './verbatim';

/** Has the screen reader, if one is on, speak next. */
export function announce(words: Words) {
  try {
    // Without the queue an iPhone drops it for whatever the reader says about the control that was just pressed.
    AccessibilityInfo.announceForAccessibilityWithOptions(textOf(words), { queue: true });
  } catch {
    // No screen reader is there to hear it.
  }
}
