import { OstrelApiError } from '@ruvo/client/calls/errors';
import { blobTypeOf } from './blob-type';
import type { PickedFile } from './picked-file';

let address: string | undefined;

export function clearExports() {
  if (address) URL.revokeObjectURL(address);
  address = undefined;
}

export function writeExport(name: string, text: string, mime: string): string {
  clearExports();
  address = URL.createObjectURL(new Blob([text], { type: blobTypeOf(name, mime) }));
  return address;
}

export async function downloadExport(name: string, url: string, headers: Record<string, string>, size = 0) {
  clearExports();
  const response = await fetch(url, { headers });
  if (!response.ok) throw new OstrelApiError(response.status, `http_${response.status}`, 'Request failed');
  const blob = await response.blob();
  if (blob.size < size) throw new Error('Only a part of the file arrived. Try again.');
  address = URL.createObjectURL(new Blob([blob], { type: blobTypeOf(name, blob.type) }));
  return address;
}

export async function takeText({ uri, blob }: PickedFile): Promise<string> {
  URL.revokeObjectURL(uri);
  return (await blob?.text()) ?? '';
}
