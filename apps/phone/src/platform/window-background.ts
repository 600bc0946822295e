import { setBackgroundColorAsync } from 'expo-system-ui';

/** The colour behind the app: seen while the phone is turned, and under a keyboard that opens or closes. */
export const setWindowBackground = (color: string) => void setBackgroundColorAsync(color).catch(() => {});
