/*
 * Tells whether a screen reader runs now, and reports later changes until the returned function is
 * called.
 */
import { AccessibilityInfo } from 'react-native';

export const isScreenReaderOn = (): Promise<boolean> => AccessibilityInfo.isScreenReaderEnabled();

export function onScreenReaderChange(listener: (on: boolean) => void): () => void {
  const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', listener);
  return () => subscription.remove();
}
