import { patiently } from '@ruvo/client/files/upload-request';
import { edu } from '#/features/learning/edu';
import { clock } from '#/platform/clock';
import { fileBody } from '#/platform/local-file';
import type { CapturePhoto } from './shots';

/** Sends a photo to a capture session, and tells under which id that has it. */
export async function sendPhoto(token: string, { uri, mime }: CapturePhoto, signal: AbortSignal) {
  return (await edu.captureUpload(token, await fileBody(uri), mime, signal)).itemId;
}

export type SendPhoto = typeof sendPhoto;

/** The same, several times if need be. Homework names its photos, so one that arrives twice does no harm. */
export const insistOnPhoto: SendPhoto = (token, photo, signal) =>
  patiently(clock, () => sendPhoto(token, photo, signal), { signal });
