export type HapticKind = 'select' | 'light' | 'medium' | 'success' | 'warning' | 'error';

// Milliseconds of vibration and rest. A phone's browser only has its motor, so taps are kept very short.
const PATTERNS: Record<HapticKind, number[]> = {
  select: [8],
  light: [12],
  medium: [20],
  success: [12, 60, 20],
  warning: [20, 80, 20],
  error: [20, 60, 20, 60, 20],
};

export async function playHaptic(kind: HapticKind) {
  // Browsers without a motor lack the call.
  if ('vibrate' in navigator) navigator.vibrate(PATTERNS[kind]);
}
