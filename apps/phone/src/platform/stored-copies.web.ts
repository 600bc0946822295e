// Copies of stored files. A browser keeps them in memory, until the page is closed.

import { toError } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { blobTypeOf, isDrawing } from './blob-type';
import { clock } from './clock';
import type { Download, StoredCopy } from './stored-copy';

/** Phones give up on a silent server by themselves. */
const ANSWER_LIMIT_MS = 30_000;

const copies = new Map<string, string>();

const keyOf = ({ folder, name }: StoredCopy) => `${folder}/${name}`;

/** The copy's address, or null when there is none. */
export const findCopy = (copy: StoredCopy): string | null => copies.get(keyOf(copy)) ?? null;

/** Returns the copy's address. */
export async function download({ url, headers, signal, ...copy }: Download): Promise<string> {
  const response = await withTimeLimit(clock, ANSWER_LIMIT_MS, (limit) =>
    // The browser's own cache would keep the file for longer than its owner is signed in.
    fetch(url, { headers, signal: AbortSignal.any([signal, limit]), cache: 'no-store' }),
  );
  if (!response.ok) throw await toError(response);
  const address = await addressOf(await response.blob(), copy.name);
  if (signal.aborted) URL.revokeObjectURL(address);
  signal.throwIfAborted();
  copies.set(keyOf(copy), address);
  return address;
}

async function addressOf(blob: Blob, name: string): Promise<string> {
  // Unlike a blob's, this address can't be opened in a tab, where the drawing's scripts would run.
  if (isDrawing(name, blob.type)) return `data:image/svg+xml,${encodeURIComponent(await blob.text())}`;
  return URL.createObjectURL(new Blob([blob], { type: blobTypeOf(name, blob.type) }));
}

/** Deletes all copies. */
export async function deleteCopies(): Promise<void> {
  for (const address of copies.values()) URL.revokeObjectURL(address);
  copies.clear();
}
