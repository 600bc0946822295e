import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import type { Resize } from './picked-file';

/** Makes a JPEG of a picture, as a new file. */
export async function saveJpeg(
  uri: string,
  quality: number,
  size?: Resize | null,
): Promise<{ uri: string; blob?: Blob }> {
  const editor = ImageManipulator.manipulate(uri);
  if (size) editor.resize(size);
  const picture = await editor.renderAsync();
  const saved = await picture.saveAsync({ format: SaveFormat.JPEG, compress: quality });
  // They hold the whole picture in memory.
  picture.release();
  editor.release();
  return { uri: saved.uri };
}
