import { z } from 'zod';

/** The longest picture, in characters of base64. */
export const MAX_FRAME_B64 = 2_000_000;

export const epochMs = z.number();
export const positive = z.number().positive();

/** What every picture of a screen or a page has. */
export const pictureFields = {
  /** Counted by the sender. */
  id: z.int().min(0),
  w: positive,
  h: positive,
  at: epochMs,
  /** A JPEG, in base64. */
  data: z
    .string()
    .max(MAX_FRAME_B64)
    .regex(/^[A-Za-z0-9+/]*={0,2}$/, 'base64'),
};

interface Picture {
  id: number;
  at: number;
}

/** The one to keep. A sender that counts from the beginning again is newer all the same. */
export const newerPicture = <T extends Picture>(current: T | null | undefined, incoming: T): T =>
  !current || incoming.id >= current.id || incoming.at > current.at ? incoming : current;
