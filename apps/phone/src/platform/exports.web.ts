/*
 * Puts texts and downloads behind blob addresses, typed by `blobTypeOf`. A browser keeps a blob as
 * long as its address stands, so `addresses` remembers each one until `clearExports` revokes them.
 */
import { blobTypeOf } from './blob-type';
import { downloadBlob } from './download-blob';
import type { ExportDownload } from './export-download';
import type { PickedFile } from './picked-file';

const addresses = new Set<string>();

export function clearExports() {
  for (const address of addresses) URL.revokeObjectURL(address);
  addresses.clear();
}

function addressOf(content: BlobPart, type: string): string {
  const address = URL.createObjectURL(new Blob([content], { type }));
  addresses.add(address);
  return address;
}

export const writeExport = (name: string, text: string, mime: string) =>
  addressOf(text, blobTypeOf(name, mime));

export async function downloadExport({ size = 0, ...file }: ExportDownload) {
  const blob = await downloadBlob(file);
  // An unknown size counts as 0, which lets any length pass.
  if (blob.size < size) throw new Error('Only a part of the file arrived. Try again.');
  return addressOf(blob, blobTypeOf(file.name, blob.type));
}

export async function takeText({ uri, blob }: PickedFile): Promise<string> {
  // This ends only the address; the blob can still be read.
  URL.revokeObjectURL(uri);
  return (await blob?.text()) ?? '';
}
