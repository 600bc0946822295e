import { ImageManipulator, type ImageRef, SaveFormat } from 'expo-image-manipulator';
import type { Resize } from './picked-file';

/** Makes a JPEG of a picture, as a new file. */
export async function saveJpeg(
  uri: string,
  quality: number,
  size?: Resize | null,
): Promise<{ uri: string; blob?: Blob }> {
  // Both hold the whole picture in memory.
  const editor = ImageManipulator.manipulate(uri);
  let picture: ImageRef | undefined;
  try {
    if (size) editor.resize(size);
    picture = await editor.renderAsync();
    const saved = await picture.saveAsync({ format: SaveFormat.JPEG, compress: quality });
    return { uri: saved.uri };
  } finally {
    picture?.release();
    editor.release();
  }
}
