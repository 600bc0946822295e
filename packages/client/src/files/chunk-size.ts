// How much of a file goes in one request: as much as the connection carries in a short while.

/** Bytes. The first chunk, and the smallest that a server's own limit allows. */
export const UPLOAD_FIRST_CHUNK = 256 * 1024;
export const UPLOAD_CHUNK_STEP = 64 * 1024;
const CHUNK_TARGET_MS = 1500;
const CHUNK_GROWTH = 4;

export function nextChunkSize(size: number, sent: number, ms: number, largest: number): number {
  const grown = Math.max(size, UPLOAD_FIRST_CHUNK) * CHUNK_GROWTH;
  const target = ms > 0 && sent > 0 ? (sent / ms) * CHUNK_TARGET_MS : grown;
  return fitted(Math.min(target, grown), largest);
}

/** After trouble. */
export const halvedChunk = (size: number, largest: number): number => fitted(size / 2, largest);

const fitted = (size: number, largest: number) =>
  Math.min(largest, Math.max(UPLOAD_FIRST_CHUNK, size - (size % UPLOAD_CHUNK_STEP)));
