import { setBackgroundColorAsync } from 'expo-system-ui';

/** What shows where the app draws nothing: while it turns, and under a keyboard that comes or goes. */
export const setWindowBackground = (color: string) => void setBackgroundColorAsync(color).catch(() => {});
