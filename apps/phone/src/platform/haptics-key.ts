/** Where the switch for haptic feedback is stored. A sign-out keeps it. */
export const HAPTICS_KEY = 'ostrel.haptics.enabled';
