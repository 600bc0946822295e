import { getDocumentAsync } from 'expo-document-picker';
import type { PickedRecording } from './recording';

/** Lets the person choose a sound file. Null when they don't. */
export async function pickRecording(): Promise<PickedRecording | null> {
  const { assets } = await getDocumentAsync({ type: 'audio/*', copyToCacheDirectory: true });
  const [file] = assets ?? [];
  return file ? { uri: file.uri, name: file.name, mime: file.mimeType, size: file.size } : null;
}
