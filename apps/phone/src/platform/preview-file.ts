import { File } from 'expo-file-system';
import { startActivityAsync } from 'expo-intent-launcher';

const MAY_READ = 1;

/** Shows a file in another app. Nobody can ask beforehand: it fails where none can. */
export async function previewFile(uri: string, _name: string, mime: string): Promise<void> {
  await startActivityAsync('android.intent.action.VIEW', {
    data: new File(uri).contentUri,
    type: mime || undefined,
    flags: MAY_READ,
  });
}
