/** Where the choice to feel taps or not is stored. It outlives a sign-out. */
export const HAPTICS_KEY = 'ostrel.haptics.enabled';
