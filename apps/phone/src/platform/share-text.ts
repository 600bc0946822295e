import { Share } from 'react-native';

/** Opens the phone's share sheet. `fileName` is for browsers without one. */
export async function shareText(title: string, text: string, _fileName: string): Promise<void> {
  await Share.share({ title, message: text }, { dialogTitle: title });
}
