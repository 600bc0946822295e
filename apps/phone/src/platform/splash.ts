import { hideAsync, preventAutoHideAsync } from 'expo-splash-screen';

/** The picture with which the system starts the app stays until it is hidden. */
export const keepSplash = () => void preventAutoHideAsync().catch(() => {});

export const hideSplash = () => void hideAsync().catch(() => {});
