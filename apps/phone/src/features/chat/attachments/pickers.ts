// The ways to choose what goes with a message. Each gives an empty list when nothing was chosen.

import { tr } from '#/i18n/lookup';
import { chooseFiles, choosePhotos, mayReadPhotos, mayUseCamera, shootPhoto } from '#/platform/file-pickers';
import type { PickedFile } from '#/platform/picked-file';

/** The app may not see what it was asked for. Its message says so, and the phone's settings can change it. */
export class AccessOffError extends Error {
  override readonly name = 'AccessOffError';
  readonly settings = true;
}

export const pickFiles = (): Promise<PickedFile[]> => chooseFiles();

export async function pickPhotos(): Promise<PickedFile[]> {
  if (await mayReadPhotos()) return choosePhotos();
  throw new AccessOffError(tr('Photo access is off. Turn it on in Settings to attach photos.'));
}

export async function takePhoto(): Promise<PickedFile[]> {
  if (await mayUseCamera()) return shootPhoto();
  throw new AccessOffError(tr('Camera access is off. Turn it on in Settings to take a photo.'));
}
