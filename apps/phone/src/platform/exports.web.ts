import { toError } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { blobTypeOf } from './blob-type';
import { clock } from './clock';
import type { ExportDownload } from './export-download';
import type { PickedFile } from './picked-file';

/** Phones give up on a silent server by themselves. */
const ANSWER_LIMIT_MS = 30_000;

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

export async function downloadExport({ name, url, headers, size = 0, signal }: ExportDownload) {
  const response = await withTimeLimit(clock, ANSWER_LIMIT_MS, (limit) =>
    fetch(url, { headers, signal: AbortSignal.any([signal, limit]), cache: 'no-store' }),
  );
  if (!response.ok) throw await toError(response);
  const blob = await response.blob();
  signal.throwIfAborted();
  if (blob.size < size) throw new Error('Only a part of the file arrived. Try again.');
  return addressOf(blob, blobTypeOf(name, blob.type));
}

export async function takeText({ uri, blob }: PickedFile): Promise<string> {
  URL.revokeObjectURL(uri);
  return (await blob?.text()) ?? '';
}
