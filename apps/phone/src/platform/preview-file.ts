import { File } from 'expo-file-system';
import { startActivityAsync } from 'expo-intent-launcher';
import { requireOptionalNativeModule } from 'expo-modules-core';

/** Only iPhones have it. Ours, in `modules/file-preview`. */
const native = requireOptionalNativeModule<{ show(uri: string): Promise<void> }>('FilePreview');

const MAY_READ = 1;

/** Shows a file as an iPhone does, or in another Android app. Nobody can ask beforehand: it fails where that can't be. */
export async function previewFile(uri: string, _name: string, mime: string): Promise<void> {
  if (native) return native.show(uri);
  await startActivityAsync('android.intent.action.VIEW', {
    data: new File(uri).contentUri,
    type: mime || undefined,
    flags: MAY_READ,
  });
}
