import { isAvailableAsync, shareAsync } from 'expo-sharing';

/** Opens the phone's share sheet on a local file, under the title. */
export async function shareLocalFile(uri: string, name: string, mime: string, title = name): Promise<void> {
  if (!(await isAvailableAsync())) throw new Error("Sharing isn't available on this device.");
  await shareAsync(uri, { mimeType: mime || undefined, dialogTitle: title });
}
