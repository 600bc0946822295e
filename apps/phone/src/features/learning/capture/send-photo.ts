import { patiently } from '@ruvo/client/files/upload-request';
import { edu } from '#/features/learning/edu';
import { clock } from '#/platform/clock';
import { fileBody } from '#/platform/local-file';
import type { CapturePhoto } from './shots';

/** Sends a photo to a capture session, and tells under which id that has it. */
export async function sendPhoto(token: string, { uri, mime }: CapturePhoto, signal: AbortSignal) {
  const send = async () => edu.captureUpload(token, await fileBody(uri), mime, signal);
  return (await patiently(clock, send, { signal })).itemId;
}

export type SendPhoto = typeof sendPhoto;
