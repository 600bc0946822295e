/*
 * Tells whether the app is in front, and when that changes. Any state but `active` counts as away.
 */
import { AppState } from 'react-native';

/** Whether the app is on screen. */
export const inForeground = () => AppState.currentState === 'active';

export function onForegroundChange(listener: (foreground: boolean) => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => listener(state === 'active'));
  return () => subscription.remove();
}
