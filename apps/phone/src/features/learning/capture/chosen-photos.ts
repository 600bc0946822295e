import { notice } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { fitScan } from '#/features/files/scan/scan-pages';
import { trn } from '#/i18n/lookup';
import { saveJpeg } from '#/platform/jpeg';
import { accountSignal } from '#/state/account/account-signal';
import type { CapturePhoto } from './shots';

const QUALITY = 0.8;
/** Some browsers draw no picture whose sides are longer. */
const SAFE_EDGE = 4096;

interface Chosen {
  uri: string;
  width?: number;
  height?: number;
}

async function plainPhoto({ uri, width = 0, height = 0 }: Chosen): Promise<CapturePhoto> {
  const file = await saveJpeg(uri, QUALITY).catch((error) => {
    const size = fitScan(width, height, SAFE_EDGE);
    if (!size) throw error;
    return saveJpeg(uri, QUALITY, size);
  });
  return { uri: file.uri, w: width, h: height, mime: 'image/jpeg' };
}

/**
 * Makes of each photo one that opens anywhere, and that doesn't tell where it was taken. One after the other: a phone's memory
 * holds few of them. Says how many can't be read.
 */
export async function bringPhotos(chosen: readonly Chosen[], take: (photo: CapturePhoto) => void) {
  const account = accountSignal();
  let unread = 0;
  for (const one of chosen) {
    const photo = await plainPhoto(one).catch(() => null);
    if (account.aborted) return;
    if (photo) take(photo);
    else unread += 1;
  }
  if (unread === 0) return;
  const words = trn(unread, "one:{n} photo can't be read|other:{n} photos can't be read");
  void notice(verbatim(words), 'Choose another one, or take it with the camera.');
}
