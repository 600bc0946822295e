import { Linking } from 'react-native';

/** Shows the app's page in the phone's settings. */
export async function openAppSettings(): Promise<void> {
  await Linking.openSettings().catch(() => {});
}
