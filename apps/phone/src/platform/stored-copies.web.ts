// Copies of stored files. A browser keeps them in memory, until the page is closed.

import { blobTypeOf, isDrawing } from './blob-type';
import { downloadBlob } from './download-blob';
import type { Download, StoredCopy } from './stored-copy';

const copies = new Map<string, string>();

const keyOf = ({ folder, name }: StoredCopy) => `${folder}/${name}`;

/** The copy's address, or null when there is none. */
export const findCopy = (copy: StoredCopy): string | null => copies.get(keyOf(copy)) ?? null;

/** Returns the copy's address. */
export async function download(file: Download): Promise<string> {
  const address = await addressOf(await downloadBlob(file), file.name);
  if (file.signal.aborted) URL.revokeObjectURL(address);
  file.signal.throwIfAborted();
  copies.set(keyOf(file), address);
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
