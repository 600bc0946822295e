import { hideAsync, preventAutoHideAsync } from 'expo-splash-screen';

/** Keeps the start picture on screen until `hideSplash`. */
export const keepSplash = () => void preventAutoHideAsync().catch(() => {});

export const hideSplash = () => void hideAsync().catch(() => {});
