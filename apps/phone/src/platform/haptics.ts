/*
 * Plays each kind of feedback through one call of Expo's haptics.
 */
import {
  ImpactFeedbackStyle,
  impactAsync,
  NotificationFeedbackType,
  notificationAsync,
  selectionAsync,
} from 'expo-haptics';

export type HapticKind = 'select' | 'light' | 'medium' | 'success' | 'warning' | 'error';

/**
 * The full record makes a kind without feedback a type error, and nothing plays before
 * `playHaptic` picks its entry.
 */
const FEEDBACK: Record<HapticKind, () => Promise<void>> = {
  select: selectionAsync,
  light: () => impactAsync(ImpactFeedbackStyle.Light),
  medium: () => impactAsync(ImpactFeedbackStyle.Medium),
  success: () => notificationAsync(NotificationFeedbackType.Success),
  warning: () => notificationAsync(NotificationFeedbackType.Warning),
  error: () => notificationAsync(NotificationFeedbackType.Error),
};

/**
 * The promise goes to the caller, and a failure with it.
 */
export const playHaptic = (kind: HapticKind) => FEEDBACK[kind]();
