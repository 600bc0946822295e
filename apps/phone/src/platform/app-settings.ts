import { Linking } from 'react-native';

export const HAS_APP_SETTINGS = true;

/** Shows the app's page in the phone's settings. */
export async function openAppSettings(): Promise<void> {
  await Linking.openSettings().catch(() => {});
}
