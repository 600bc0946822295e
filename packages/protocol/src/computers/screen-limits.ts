/** The most devices whose screens can be watched at once. */
export const SCREEN_MAX_WATCH = 8;
