import { edu } from '#/features/learning/edu';
import { readWhole } from '#/platform/local-file';
import type { CapturePhoto } from './shots';

/** Sends a photo to a capture session, and tells under which id that has it. It is read only now: many may wait. */
export const sendPhoto = async (token: string, { uri, mime }: CapturePhoto, account: AbortSignal) =>
  (await edu.captureUpload(token, await readWhole(uri), mime, account)).itemId;

export type SendPhoto = typeof sendPhoto;
