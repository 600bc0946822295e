import { saveJpeg } from '#/platform/jpeg';
import type { PickedFile } from '#/platform/picked-file';
import { fitScan, SCAN_QUALITY, type ScanPage } from './scan-pages';

/** A page as it is sent: no larger than it needs to be. One that can't be made smaller goes as it is. */
export async function prepare({ uri, w, h, blob }: ScanPage, name: string): Promise<PickedFile> {
  const file = await saveJpeg(uri, SCAN_QUALITY, fitScan(w, h)).catch(() => ({ uri, blob }));
  return { ...file, name, mime: 'image/jpeg' };
}
