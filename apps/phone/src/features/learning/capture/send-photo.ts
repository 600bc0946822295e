import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { edu } from '#/features/learning/edu';
import { clock } from '#/platform/clock';
import { readWhole } from '#/platform/local-file';
import type { CapturePhoto } from './shots';

/** A large photo may take long where the signal is weak. */
const LIMIT_MS = 120_000;

/** Sends a photo to a capture session, and tells under which id that has it. It is read only now: many may wait. */
export const sendPhoto = (token: string, { uri, mime }: CapturePhoto, account: AbortSignal) =>
  withTimeLimit(
    clock,
    LIMIT_MS,
    async (signal) => (await edu.captureUpload(token, await readWhole(uri), mime, signal)).itemId,
    account,
  );

export type SendPhoto = typeof sendPhoto;
