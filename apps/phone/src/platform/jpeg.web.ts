/*
 * Draws a picture onto a canvas, scaled if a size is given, and encodes the canvas as a JPEG blob
 * with an address of its own.
 */
import { addressOf } from './blob-addresses';
import type { Resize } from './picked-file';

/** Makes a JPEG of a picture, as a new file. */
export async function saveJpeg(uri: string, quality: number, size?: Resize | null) {
  const original = await fetch(uri).then((response) => response.blob());
  const picture = await createImageBitmap(original);
  // One side sets the scale for both: a width of 1000 makes 4000 by 3000 into 1000 by 750.
  const scale = size ? ('width' in size ? size.width / picture.width : size.height / picture.height) : 1;
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(picture.width * scale);
  canvas.height = Math.round(picture.height * scale);
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error("This browser can't draw the picture.");
  // What was transparent would turn black.
  pen.fillStyle = '#FFFFFF';
  pen.fillRect(0, 0, canvas.width, canvas.height);
  pen.drawImage(picture, 0, 0, canvas.width, canvas.height);
  // Frees the decoded pixels at once; the canvas has its own copy.
  picture.close();
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', quality));
  if (!blob) throw new Error('The picture is too large.');
  return { uri: addressOf(blob), blob };
}
